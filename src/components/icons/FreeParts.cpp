#include "components/icons/FreeParts.h"

#include "engine/base/PerWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"

static PerWorld<std::vector<Ref<Node>>> parts;

// Some fade away and stay active.
static bool IsSeen(const Ref<Node>& part) {
    if (!part || !part->IsActive())
        return false;
    const auto group = part->Get<engine::CanvasGroup>();
    return !group || group->Alpha() > 0;
}

static Rect OnScreen(const Node& node) {
    const auto area = node.Rectangle().Area();
    return Rect::FromCorners(engine::Canvas::ToPixel(node, area.Low()),
                             engine::Canvas::ToPixel(node, area.High()));
}

void FreeParts::Add(const Ref<Node>& part) {
    std::erase_if(*parts, [&](const auto& one) { return !one || one == part; });
    parts->push_back(part);
}

bool FreeParts::Touch(const Node& sign) {
    return std::ranges::any_of(*parts, [&](const auto& part) {
        return IsSeen(part) && OnScreen(*part).Overlaps(OnScreen(sign));
    });
}

std::vector<Rect> FreeParts::In(const Node& layer) {
    std::vector<Rect> found;
    for (const auto& part : *parts)
        if (IsSeen(part)) {
            const Rect area = OnScreen(*part);
            found.push_back(Rect::FromCorners(engine::Canvas::ToLocal(layer, area.Low()),
                                              engine::Canvas::ToLocal(layer, area.High())));
        }
    return found;
}
