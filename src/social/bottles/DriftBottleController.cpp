#include "social/bottles/DriftBottleController.h"

DESCRIBE(DriftBottleController, brask::uikit::BaseController)

void DriftBottleController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
void DriftBottleController::ClearAllVBottles() { NotYetBuilt(); }
