#include "scene/bundles/OtherNBController.h"

#include "core/events/MessageTypes.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/RoomGames.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/bundles/NoBakeSceneCtr.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(OtherNBController, Singleton<OtherNBController>)

void OtherNBController::InitScene(const Shared<RoomData>& room,
                                  const Shared<CustomScenesData>& scene,
                                  const Shared<CustomSceneInfo>& info) {
    ClearSceneInfo();
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &OtherNBController::ClearSceneInfo});
    roomData = room;
    curCustomScenesInfo = info;
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    sceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    sceneSpawn->Inti(scene, {this, &OtherNBController::ObjsLoadOk}, LightMapSceneType::nobake);
}

void OtherNBController::ObjsLoadOk() {
    PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(roomData);
    switch (MSceneType(roomData->room_type)) {
    case MSceneType::LRS12: // joins by itself
        return NoBakeSceneCtr::PlaceRole(Node::FindInWorld("bornpos"),
                                         {this, &OtherNBController::BeginGame}, false);
    case MSceneType::DMM:
        return NoBakeSceneCtr::PlaceRole(GetBornPosition(), {this, &OtherNBController::EnterHiding},
                                         true);
    default: NoBakeSceneCtr::PlaceRole(GetBornPosition(), {this, &OtherNBController::Enter}, true);
    }
}

void OtherNBController::EnterHiding() {
    auto turned = [this] {
        if (!sceneSpawn)
            return;
        LoadController::GetInstance()->PreLoadOk(false);
        NoBakeSceneCtr::OpenPage(roomData, curCustomScenesInfo);
        BeginGame();
        Watcher::Dispatch(MessageTypes::SceneCreateOk);
    };
    LandScapeChange::ScreenOrientation(!RoomSync::GetInstance()->IsVertical(), {this, turned});
}

void OtherNBController::BeginGame() { RoomGames::Begin(roomData, &sceneSpawn->ThisNode()); }

void OtherNBController::Enter() {
    LoadController::GetInstance()->PreLoadOk(false);
    NoBakeSceneCtr::OpenPage(roomData, curCustomScenesInfo);
    Watcher::Dispatch(MessageTypes::SceneCreateOk);
}

Ref<Node> OtherNBController::GetBornPosition() const {
    return sceneSpawn ? sceneSpawn->GetBornPos() : nullptr;
}

void OtherNBController::ClearSceneInfo() {
    Watcher::Off(RefreshSceneController::Refreshscene_scenechange,
                 {this, &OtherNBController::ClearSceneInfo});
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
    roomData = nullptr;
    curCustomScenesInfo = nullptr;
}
