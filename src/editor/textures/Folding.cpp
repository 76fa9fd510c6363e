/*
 * Flips the part's own switch; a scroll view above it moves only if the part ends up active.
 */
#include "editor/textures/Folding.h"

#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"

void FoldPart(Node& part) {
    part.SetActive(!part.IsSwitchedOn());
    auto scroll = part.GetAbove<engine::ScrollView>();
    if (!scroll || !part.IsActive())
        return;
    engine::LayOutMarked(); // it has no place yet
    scroll->ScrollTo(part);
}
