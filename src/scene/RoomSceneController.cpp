#include "scene/RoomSceneController.h"

#include "hub/HomeController.h"
#include "room/RoomData.h"

DESCRIBE(RoomSceneController, brask::uikit::BaseController)

void RoomSceneController::Init() {
    BaseController::Init();
    instance = this;
}

void RoomSceneController::RankToRefreshScene(const Json& jsonData, const Callback<>& act) {
    if (auto room = engine::FromJson<RoomData>(jsonData))
        HomeController::GetInstance()->JumpToRefreshScene(room, 0, act);
    else
        Log::Warning("this is no room: " + jsonData.Write());
}
