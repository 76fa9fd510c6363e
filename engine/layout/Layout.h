// Layout: when the sizes that layouts decide are worked out anew. That happens once a frame, after
// all behaviours ran, for what was marked since. Who needs the new sizes at once says so:
//
//   label->SetText(text);
//   RebuildLayout(*panel);
//   float height = panel->Rectangle().Height();
#pragma once

#include "engine/layout/Measured.h"

namespace engine {

class Node;

// The wishes or the layout of this node changed. Behaviours of this folder call it themselves.
void MarkLayout(Node& node);

// Works out the node and everything below it, now.
void RebuildLayout(Node& node);

// Works out all that was marked, as the frame does in its Layout stage.
void LayOutMarked();

// What the behaviours of the node wish for together.
SizeWish SizeWishOf(const Node& node, Axis axis);

// What a layout gives the node if there is room; 0 for one that wishes for nothing.
float PreferredSize(Node& node, Axis axis);

} // namespace engine
