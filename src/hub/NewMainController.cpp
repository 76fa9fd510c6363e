#include "hub/NewMainController.h"

DESCRIBE(NewMainController, brask::uikit::BaseController)

void NewMainController::Init() {
    BaseController::Init();
    instance = this;
}

void NewMainController::ToRay() { NotYetBuilt(); }
