#include "games/parkour/ParkourGame.h"

#include "chat/panel/CommonChatSystemController.h"
#include "components/framework/SceneElement.h"
#include "core/events/Hearing.h"
#include "engine/scene/Frame.h"
#include "games/module/MoxScene.h"
#include "games/parkour/ParkourGameEvent.h"
#include "games/parkour/ParkourGameMap.h"
#include "games/parkour/ParkourTrack.h"
#include "hub/HomeController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "util/GameTool.h"

DESCRIBE(ParkourGame, GameBase)

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

// -- In ----------------------------------------------------------------------------------------------------------------

void ParkourGame::Enter(const Shared<RoomData>& room, bool) {
    roomData = room;
    for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW,
                      GameCustomEvent::CLOSE_SHOP_VIEW, GameCustomEvent::CLOSE_MYCENTER_VIEW})
        Bus()->Broadcast(page, true);
    auto open = [this] {
        Bus()->Broadcast(GameCustomEvent::OPEN_LOAD_VIEW, true);
        Bus()->Broadcast(GameCustomEvent::SHOW_LOAD_VIEW_BG, std::string(roomData->scene_bg));
        Watcher::Dispatch(LoadController::ShowLoadingClose, true);
        Prepare();
    };
    LandScapeChange::ScreenOrientation(true, {this, open});
}

void ParkourGame::LoadScene() {
    RefreshSceneProxy::GetRoomSceneData(
        roomData->room_id,
        Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(this, &ParkourGame::OnScene),
        {}, Callback<Json>(this, [this](const Json& reply) { Fail(reply["message"].AsText()); }));
}

void ParkourGame::OnScene(const Shared<CustomScenesData>& scene,
                          const Shared<CustomSceneInfo>& info) {
    if (RoomDoors::KeepsOut(info))
        return HomeController::GetInstance()->BackHomeFromLoading();
    document_ = scene;
    mCustomSceneInfo = info;
    auto load = LoadController::GetInstance();
    load->ClearSize();
    load->AddSize(scene);
    ParkourGameMap::Load(Pieces(), {this, &ParkourGame::OnPieces});
}

void ParkourGame::OnPieces(const Shared<ParkourGameMap>& pieces) {
    map = pieces;
    mScene = Create<Mox_HL::MoxScene>(document_);
    mScene->SetCustomElementData(map->allElementDatas);
    mScene->LoadScene({this, &ParkourGame::OnLoaded});
}

void ParkourGame::OnLoaded(bool isThere) {
    if (!isThere)
        return Fail("");
    parkourRootObj = Create<Node>("ParkourRoot");
    auto built = [this](bool stands) {
        if (!stands || !engine::Guarded("building a parkour course", [this] { Build(); }))
            Fail("");
    };
    mScene->Generate(parkourRootObj, {this, built});
}

Ref<ParkourTrack> ParkourGame::CreateTrack(const std::string& pieceId) {
    auto element = mScene->CreateElement(map->Track(pieceId));
    if (!element)
        throw Error("the piece " + pieceId + " of a course has no model");
    element->ThisNode().SetName(pieceId);
    auto track = element->ThisNode().Add<ParkourTrack>();
    track->Begin(unsigned(GameTool::Random(0, 1 << 30)));
    return track;
}

void ParkourGame::Join(const Ref<ParkourTrack>& start) {
    deadLine = Create<Node>("DeathLine", parkourRootObj)->Add<ParkourDeadLine>();
    auto stands = [=, this] {
        PutOnto(start);
        SetPlayerControl(false);
        if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
            rig->StartBehind();
        RoomSync::GetInstance()->RoomJoin(roomData, roomData->scene_id, GameMode(), true);
    };
    PlayerController::GetInstance()->CreateRole({this, stands});
}

void ParkourGame::Init(const Shared<Protos::RoomInfo>& roomInfo) {
    GameBase::Init(roomInfo);
    RoomInfo = roomInfo;
    AniController::GetInstance()->SetInHome(mCustomSceneInfo);
    Bus()->Broadcast(GameCustomEvent::OPEN_PARKOURGAME_VIEW, GameMode());
    Bus()->Broadcast(
        GameCustomEvent::CommonChatSystemView,
        CommonChatSystemController::Opening{RefreshSceneController::GetInstance()->refreshSceneView,
                                            mCustomSceneInfo, roomData});
    CommonChatSystemController::JoinVoice();
    Begin();
}

// -- On the way --------------------------------------------------------------------------------------------------------

void ParkourGame::Listen(bool on) {
    Hearing change(this, on);
    change(ParkourGameEvent::UpdateCheckPoint, &ParkourGame::UpdateCheckPoint);
    change(ParkourGameEvent::UpdateCurTrack, &ParkourGame::UpdateCurTrack);
    change(ParkourGameEvent::Death, &ParkourGame::Death);
}

void ParkourGame::UpdateCurTrack(const Ref<ParkourTrack>& track) { deadLine->PutBelow(*track); }

void ParkourGame::PutOnto(const Ref<ParkourTrack>& track) {
    UpdateCurTrack(track); // first the line of death, which may lie above that piece
    track->SetPlayerToBornPos();
}

void ParkourGame::PutAlone(const Ref<ParkourTrack>& track) {
    PlayerController::GetInstance()->EndUse();
    PutOnto(track);
}

void ParkourGame::SetPlayerControl(bool canMove) {
    if (!canMove) // a carried or led friend is let go
        PlayerController::GetInstance()->EndUse();
    PlayerController::GetInstance()->IsContorl = canMove;
    if (auto avatar = OwnPlayer()) {
        avatar->ClearAllForce();
        avatar->StopMove();
    }
}

// -- Out ---------------------------------------------------------------------------------------------------------------

void ParkourGame::Fail(const std::string& why) {
    HomeController::GetInstance()->BackHomeFromLoading();
    Toast(why.empty() ? "关卡加载失败" : why, 3);
}

void ParkourGame::Shutdown() {
    GameBase::Shutdown();
    if (mScene) {
        mScene->Clear();
        Destroy(mScene);
    }
    Destroy(parkourRootObj);
    Bus()->Broadcast(GameCustomEvent::CLOSE_PARKOURGAME_VIEW);
    SetPlayerControl(true);
}
