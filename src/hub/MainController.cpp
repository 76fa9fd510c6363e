#include "hub/MainController.h"

DESCRIBE(MainController, brask::uikit::BaseController)

void MainController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
