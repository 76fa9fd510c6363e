// LieInFront: whatever root its node is in, it lies before all that have a lower order. Pages have up to 60.
//
//   LieInFront(mFrameObj, Front::LostLink);
//
// Templates give their parts an order by themselves, but not a page's top node: it would fit the screen before it has
// its place in a root.
#pragma once

#include "engine/scene/Node.h"

struct Front {
    static constexpr int Pages = 60, Asked = 70, LostLink = 75, Dialogs = 81, Messages = 82;
};

void LieInFront(const Ref<engine::Node>& node, int order);
bool IsInFront(const engine::Node& node); // of all pages, as signs, questions and banners are
