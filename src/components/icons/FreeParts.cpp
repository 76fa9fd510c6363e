/*
 * Keeps lists of interface nodes for each world and tells where visible ones lie or whether a sign
 * overlaps them. Touch and In look at parts and buttons. TouchButton leaves the buttons out, since
 * a listed button would overlap itself, and looks at the empty parts instead.
 */
#include "components/icons/FreeParts.h"

#include "engine/base/PerWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"

static PerWorld<std::vector<Ref<Node>>> parts, emptyParts, buttons;

// Some fade away and stay active, and a row without buttons has no width.
static bool IsSeen(const Ref<Node>& part) {
    if (!part || !part->IsActive() || engine::CanvasGroup::At(*part).alpha <= 0)
        return false;
    const Vector2 size = part->Rectangle().Size();
    return size.x > 0 && size.y > 0;
}

static void AddTo(std::vector<Ref<Node>>& all, const Ref<Node>& part) {
    // Drops nodes that are gone, and the part itself if it was added before, so it is listed once.
    std::erase_if(all, [&](const auto& one) { return !one || one == part; });
    all.push_back(part);
}
void FreeParts::Add(const Ref<Node>& part) { AddTo(*parts, part); }
void FreeParts::AddEmpty(const Ref<Node>& part) { AddTo(*emptyParts, part); }
void FreeParts::AddButton(const Ref<Node>& button) { AddTo(*buttons, button); }

static bool TouchesAny(const std::vector<Ref<Node>>& all, const Node& sign) {
    // The sign is measured once, in the capture. Pixels make nodes under different parents
    // comparable.
    return std::ranges::any_of(all, [area = engine::Canvas::InPixels(sign)](const auto& part) {
        return IsSeen(part) && engine::Canvas::InPixels(*part).Overlaps(area);
    });
}
bool FreeParts::Touch(const Node& sign) {
    return TouchesAny(*parts, sign) || TouchesAny(*buttons, sign);
}
bool FreeParts::TouchButton(const Node& button) {
    return TouchesAny(*parts, button) || TouchesAny(*emptyParts, button);
}

static Rect AreaIn(const Node& layer, const Node& part) {
    const Rect area = engine::Canvas::InPixels(part);
    // Brings the corners from pixels into the layer's own space, so that callers can compare the
    // result with places there.
    return Rect::FromCorners(engine::Canvas::ToLocal(layer, area.Low()),
                             engine::Canvas::ToLocal(layer, area.High()));
}

std::vector<Rect> FreeParts::In(const Node& layer) {
    std::vector<Rect> found;
    for (const auto* all : {&*parts, &*buttons})
        for (const auto& part : *all)
            if (IsSeen(part))
                found.push_back(AreaIn(layer, *part));
    return found;
}
