/*
 * Stores the touched point before Click, so that listeners can read it.
 */
#include "components/boards/drawing/MoxColorPickClick.h"

DESCRIBE(MoxColorPickClick, Behaviour)

void MoxColorPickClick::OnPointerDown(const engine::PointerEvent& event) {
    point_ = event.PositionIn(ThisNode());
    Click();
}
