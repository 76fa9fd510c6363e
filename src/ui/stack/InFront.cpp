#include "ui/stack/InFront.h"

#include "engine/ui/Canvas.h"

void LieInFront(const Ref<engine::Node>& node, int order) {
    auto canvas = node->GetOrAdd<engine::Canvas>();
    canvas->SetOverridesSorting(true);
    canvas->SetSortingOrder(order);
}
