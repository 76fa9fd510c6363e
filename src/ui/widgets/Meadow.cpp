#include "ui/widgets/Meadow.h"

#include "engine/controls/ScrollView.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>

DESCRIBE(Meadow, Behaviour)

void Meadow::LateFrame() {
    const Node& page = *ThisNode().Parent();
    const Rect own = ThisNode().Rectangle().AreaIn(page);
    const bool isSeen = std::ranges::none_of(page.Children(), [&](const Node* other) {
        const auto list = other->Get<engine::ScrollView>();
        const Node& seen = list && list->content ? *list->content : *other;
        return other != &ThisNode() && other->IsActive() &&
               seen.Rectangle().AreaIn(page).Overlaps(own);
    });
    // It comes slowly, as rows may be on their way, and is gone as soon as they are there.
    if (std::exchange(isSeen_, isSeen) != isSeen)
        Get<engine::CanvasGroup>()->FadeTo(isSeen ? 1 : 0, isSeen ? 1 : 0);
}
