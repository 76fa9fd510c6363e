/*
 * Finds a thing of the room by kind and number, and taps its icon. FindThing first waits until
 * enough things have come. TapIcon then tries again and again through IsOffered and IconOf, until
 * the icon can be reached, holds still and takes the tap.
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
    // Shorter guids come first, so "seat9" stands before "seat10", which order by text alone would
    // turn round.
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
    auto rests = [&] { // it goes with the camera
        auto place = [&] { return engine::Canvas::ToPixel(*IconOf(thing), {}); };
        if (!IsOffered(thing))
            return false;
        const Vector2 before = place();
        tour.Wait(0.1);
        // Asked again, since the icon may have gone during the wait, and place() follows IconOf
        // without a check.
        return IsOffered(thing) && (place() - before).Length() < 2;
    };
    tour.Until([&] { return rests() && engine::Touch::Tap(IconOf(thing)); },
               "nobody can use " + thing->ThisNode().Name());
}
