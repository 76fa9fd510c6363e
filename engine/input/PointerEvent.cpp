/*
 * Converts through Canvas::ToLocal; a delta is the difference of two converted points, so the
 * node's offset drops out.
 */
#include "engine/input/PointerEvent.h"

#include "engine/ui/Canvas.h"

namespace engine {

Vector2 PointerEvent::PositionIn(const Node& node) const { return Canvas::ToLocal(node, position); }

Vector2 PointerEvent::DeltaIn(const Node& node) const {
    return PositionIn(node) - Canvas::ToLocal(node, position - delta);
}

} // namespace engine
