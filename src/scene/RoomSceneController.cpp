#include "scene/RoomSceneController.h"

DESCRIBE(RoomSceneController, brask::uikit::BaseController)

void RoomSceneController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}

void RoomSceneController::RankToRefreshScene(const Json&, const Callback<>&) { NotYetBuilt(); }
