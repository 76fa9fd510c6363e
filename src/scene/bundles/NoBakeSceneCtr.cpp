#include "scene/bundles/NoBakeSceneCtr.h"

#include "chat/panel/CommonChatSystemController.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/records/RoomData.h"
#include "room/GameProcedure.h"
#include "room/RoomGames.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/bundles/OtherNBController.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(NoBakeSceneCtr, Singleton<NoBakeSceneCtr>)

static Ref<brask::uikit::UEventDispatcher> Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

void NoBakeSceneCtr::InitScene(const Shared<RoomData>& room, const Shared<CustomScenesData>& scene,
                               const Shared<CustomSceneInfo>& info) {
    roomData = room;
    customScenesData = scene;
    customSceneInfo = info;
    bornTran = Node::FindInWorld("bornpos");
    switch (MSceneType(room->room_type)) {
    case MSceneType::DDT: return PlaceInShowRoom(bornTran);
    case MSceneType::WHOISSPY:
        PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(room);
        return PlaceInSpyGame(bornTran, room, info);
    case MSceneType::TAIKONGSHA:
        PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(room);
        return PlaceRole(bornTran, {this, [this] { RoomGames::Begin(roomData, nullptr); }}, false);
    case MSceneType::RobSong: return BuildThings({this, &NoBakeSceneCtr::EnterSongRoom});
    case MSceneType::School: return BuildThings({this, &NoBakeSceneCtr::EnterClassroom});
    default: OtherNBController::GetInstance()->InitScene(room, scene, info);
    }
}

void NoBakeSceneCtr::PlaceRole(const Ref<Node>& bornpos, const Callback<>& then, bool issync) {
    auto place = [=] {
        auto player = PlayerController::GetInstance();
        if (bornpos)
            player->SetRolePosition(bornpos);
        player->SetRoleRandomBornPosition(bornpos ? bornpos->Position() : Vector3());
    };
    LightSceneController::GetInstance()->SetRole(place, then, issync);
}

void NoBakeSceneCtr::OpenPage(const Shared<RoomData>& room, const Shared<CustomSceneInfo>& info) {
    AniController::GetInstance()->SetInHome(info);
    Bus()->Broadcast(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
    Bus()->Broadcast(
        GameCustomEvent::CommonChatSystemView,
        std::vector<Any>{RefreshSceneController::GetInstance()->refreshSceneView, info, room});
    if (MSceneType(room->room_type) != MSceneType::GONGBUILD)
        CommonChatSystemController::JoinVoice();
}

// -- Kinds of their own ------------------------------------------------------------------------------------------

void NoBakeSceneCtr::PlaceInShowRoom(const Ref<Node>& bornpos) {
    auto turned = [] {
        LoadController::GetInstance()->PreLoadOk(false);
        Bus()->Broadcast(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
        Bus()->Broadcast(GameCustomEvent::OPEN_DDTC, Any()); // its page, without a post
        Watcher::Dispatch("DDTENTETDATAScene");
    };
    PlaceRole(
        bornpos, [=] { LandScapeChange::ScreenOrientation(false, Visit::Then(turned)); }, true);
}

void NoBakeSceneCtr::PlaceInSpyGame(const Ref<Node>& bornpos, const Shared<RoomData>& room,
                                    const Shared<CustomSceneInfo>& info) {
    auto stands = [=] {
        OpenPage(room, info);
        Bus()->Broadcast(GameCustomEvent::OlnyShowTalk);
        GameProcedure::GetInstance()->Init(MSceneType::WHOISSPY, room,
                                           LightSceneController::GetInstance()->IsReconnect);
    };
    PlaceRole(bornpos, stands, false);
}

void NoBakeSceneCtr::BuildThings(const Callback<>& then) {
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    sceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    auto stand = [=, this] {
        PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(roomData);
        if (!bornTran)
            bornTran = sceneSpawn->GetBornPos();
        PlaceRole(bornTran, then, false);
    };
    sceneSpawn->Inti(customScenesData, {this, stand}, LightMapSceneType::nobake);
}

void NoBakeSceneCtr::EnterSongRoom() {
    OpenPage(roomData, customSceneInfo);
    Bus()->Broadcast(GameCustomEvent::RobSongView, this);
    JoinOrRestore();
    LoadController::GetInstance()->PreLoadOk(false);
}

void NoBakeSceneCtr::EnterClassroom() {
    Watcher::Dispatch(MessageTypes::SceneCreateOk);
    Bus()->Broadcast(GameCustomEvent::SchoolLrunView_Open);
    OpenPage(roomData, customSceneInfo);
    StartRoutine(IEJoinSoon());
    LoadController::GetInstance()->PreLoadOk(false);
}

Routine NoBakeSceneCtr::IEJoinSoon() {
    co_await Seconds(1);
    JoinOrRestore();
}

void NoBakeSceneCtr::JoinOrRestore() {
    bool isReconnect = LightSceneController::GetInstance()->IsReconnect;
    RoomSync::GetInstance()->RoomJoin(roomData, roomData->scene_id, MSceneType(roomData->room_type),
                                      !isReconnect);
    if (isReconnect)
        GameProcedure::GetInstance()->RestoreGameRequest();
}

// -- Out ---------------------------------------------------------------------------------------------------------

Ref<Node> NoBakeSceneCtr::GetBornPosition() const {
    return bornTran ? bornTran : OtherNBController::GetInstance()->GetBornPosition();
}

void NoBakeSceneCtr::Clear() {
    StopAllRoutines();
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
    Bus()->Broadcast(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, true);
    roomData = nullptr;
    bornTran = nullptr;
    customSceneInfo = nullptr;
    customScenesData = nullptr;
}
