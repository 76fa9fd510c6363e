#include "scene/LoadController.h"

DESCRIBE(LoadController, brask::uikit::BaseController)

void LoadController::Init() { instance = this; NotYetBuilt(); }
void LoadController::CloseView() { NotYetBuilt(); }
void LoadController::PreStart(float, const Callback<>&) { NotYetBuilt(); }
