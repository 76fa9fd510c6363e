/*
 * Gives a node a canvas with its own sorting order, and tells by such orders whether a node lies
 * above the pages.
 */
#include "ui/stack/InFront.h"

#include "engine/ui/Canvas.h"

void LieInFront(const Ref<engine::Node>& node, int order) {
    auto canvas = node->GetOrAdd<engine::Canvas>();
    canvas->SetOverridesSorting(true);
    canvas->SetSortingOrder(order);
}

// The node itself counts, then each parent. An order of 60 is still a page's, 70 is in front;
// canvases that don't override sorting are passed over.
bool IsInFront(const engine::Node& node) {
    for (const engine::Node* above = &node; above; above = above->Parent().Get())
        if (auto canvas = above->Get<engine::Canvas>();
            canvas && canvas->OverridesSorting() && canvas->SortingOrder() > Front::Pages)
            return true;
    return false;
}
