#include "games/spacewolf/EYSController.h"

#include "games/spacewolf/ESYCameraCtr.h"
#include "proto/records/RoomData.h"
#include "scene/LoadController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(EYSController, SKRoomController)

void EYSController::Init() {
    BaseController::Init();
    instance = this;
}

// Nobody else is there: the room isn't joined. The page has the stick, and the way out.
void EYSController::ComeIn(const Shared<RoomData>&) {
    Listen(true);
    LoadController::GetInstance()->CloseView();
    SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
    ESYCameraCtr::GetInstance()->InitCamera();
}

void EYSController::ClearSceneInfo() {
    ESYCameraCtr::GetInstance()->EndCamera();
    SKRoomController::ClearSceneInfo();
}
