/*
 * Turns the place of a press or a drag into shares of the node's width and height, and passes them
 * to the listeners of Click.
 */
#include "ui/widgets/ColorPickClick.h"

#include "engine/ui/Rectangle.h"

#include <algorithm>

namespace VantaClient {

DESCRIBE(ColorPickClick, Behaviour)

void ColorPickClick::OnPointerDown(const engine::PointerEvent& event) {
    Rect area = ThisNode().Rectangle().Area();
    Vector2 point = event.PositionIn(ThisNode()) - area.Low();
    // A drag may leave the surface: 250 on a width of 200 gives 1, not 1.25.
    Click(Vector2{std::clamp(point.x / area.width, 0.f, 1.f),
                  std::clamp(point.y / area.height, 0.f, 1.f)});
}

} // namespace VantaClient
