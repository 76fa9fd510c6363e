#include "hub/rooms/CollectionSceneController.h"

DESCRIBE(CollectionSceneController, brask::uikit::BaseController)

void CollectionSceneController::Init() {
    BaseController::Init();
    NotYetBuilt();
}
