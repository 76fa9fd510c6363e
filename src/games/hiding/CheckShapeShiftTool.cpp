/*
 * Once the base has cleared its part, the tool destroys itself.
 */
#include "games/hiding/CheckShapeShiftTool.h"

DESCRIBE(CheckShapeShiftTool, ManagerBase)

void CheckShapeShiftTool::OnAwake() {
    ManagerBase::OnAwake();
    NotYetBuilt();
}
void CheckShapeShiftTool::OnClear() {
    ManagerBase::OnClear();
    Destroy(this);
}
