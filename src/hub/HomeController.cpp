#include "hub/HomeController.h"

DESCRIBE(HomeController, brask::uikit::BaseController)

void HomeController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}

void HomeController::BackHomeFromLoading() { NotYetBuilt(); }
