#include "scene/bundles/BakeSceneCtr.h"

#include "core/events/MessageTypes.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/RoomGames.h"
#include "scene/LoadController.h"
#include "scene/bundles/LightMapDeserial.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/bundles/NoBakeSceneCtr.h"
#include "scene/document/CustomSceneInfo.h"

DESCRIBE(BakeSceneCtr, Singleton<BakeSceneCtr>)

void BakeSceneCtr::InitScene(const Shared<RoomData>& room, const Shared<CustomScenesData>& scene,
                             const Shared<CustomSceneInfo>& info) {
    roomData = room;
    curCustomScenesInfo = info;
    auto node = Node::FindInWorld("scenenode");
    mapDeserial = node ? node->GetOrAdd<LightMapDeserial>() : nullptr;
    sceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    sceneSpawn->Inti(scene, {this, &BakeSceneCtr::ObjsLoadOk}, LightMapSceneType::bake);
}

void BakeSceneCtr::ObjsLoadOk() {
    if (mapDeserial)
        mapDeserial->SetObjLightmapIndex(&sceneSpawn->ThisNode());
    PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(roomData);
    auto born = GetBornPosition();
    switch (MSceneType(roomData->room_type)) {
    case MSceneType::DDT: return NoBakeSceneCtr::PlaceInShowRoom(born);
    case MSceneType::WHOISSPY:
        return NoBakeSceneCtr::PlaceInSpyGame(born, roomData, curCustomScenesInfo);
    case MSceneType::LRS12: // these join by themselves
    case MSceneType::TAIKONGSHA:
    case MSceneType::EYS:
        return NoBakeSceneCtr::PlaceRole(born, {this, &BakeSceneCtr::BeginGame}, false);
    default: NoBakeSceneCtr::PlaceRole(born, {this, &BakeSceneCtr::Enter}, true);
    }
}

void BakeSceneCtr::Enter() {
    LoadController::GetInstance()->PreLoadOk(false);
    NoBakeSceneCtr::OpenPage(roomData, curCustomScenesInfo);
    if (MSceneType(roomData->room_type) == MSceneType::TSHOW)
        BeginGame();
    Watcher::Dispatch(MessageTypes::SceneCreateOk);
}

void BakeSceneCtr::BeginGame() { RoomGames::Begin(roomData, &sceneSpawn->ThisNode()); }

Ref<Node> BakeSceneCtr::GetBornPosition() const {
    return sceneSpawn ? sceneSpawn->GetBornPos() : nullptr;
}

void BakeSceneCtr::Clear() {
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
    mapDeserial = nullptr;
    roomData = nullptr;
    curCustomScenesInfo = nullptr;
}
