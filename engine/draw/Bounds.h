// Bounds: how large a thing is, with all that hangs on it.
#pragma once

#include "engine/math/Box.h"

namespace engine {

class Node;

Box BoundsOf(const Node& thing); // in the world, of all that shows; empty for nothing

} // namespace engine
