#include "ugc/SceneDetailsController.h"

DESCRIBE(SceneDetailsController, brask::uikit::BaseController)

void SceneDetailsController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
