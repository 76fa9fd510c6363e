/*
 * Finds things of a room by the kind of their component and taps the icons they offer. Both wait
 * through Tour, since things load late and icons move with the camera. The icon is looked up anew
 * for each check and tap, not kept.
 */
#include "tour/TourThings.h"

#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "tour/Tour.h"

Ref<SceneElement> FindThing(Tour& tour, ComponentClass kind, std::size_t which) {
    tour.Until([=] { return SceneElement::WithComponent(kind).size() > which; },
               "the room lacks " + EnumName(kind));
    auto things = SceneElement::WithComponent(kind); // as they came, and what is cached comes first
    // Shorter ids come first, so that "door9" stands before "door10", which plain text order would
    // turn round. `which` then means the same thing in each run.
    std::ranges::sort(things, {}, [](const auto& thing) {
        return std::pair(thing->guid.size(), thing->guid); // which end with a number
    });
    return things[which];
}

static Ref<Node> IconOf(const Ref<SceneElement>& thing) {
    auto icon = thing->ThisNode().GetBelow<TriggerExtendComponent>()->ClickIconBoo;
    return icon ? &icon->ThisNode() : Ref<Node>();
}
bool IsOffered(const Ref<SceneElement>& thing) {
    auto icon = IconOf(thing);
    return icon && engine::Touch::CanReach(icon);
}
void TapIcon(Tour& tour, const Ref<SceneElement>& thing) {
    const std::string missing = "nobody can use " + thing->ThisNode().Name();
    auto pixel = [&]() -> std::optional<Vector2> { // it goes with the camera
        if (!IsOffered(thing))
            return {};
        return engine::Canvas::ToPixel(*IconOf(thing), {});
    };
    // A tap that hits nothing makes Until try again, after a new wait for the icon to rest.
    auto tap = [&] {
        tour.AwaitRest(pixel, missing);
        return engine::Touch::Tap(IconOf(thing)).has_value();
    };
    tour.Until(tap, missing);
}
