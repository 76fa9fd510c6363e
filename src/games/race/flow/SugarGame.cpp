/*
 * Runs the obstacle race on the user's side as a chain of server messages. Init loads the first
 * course and asks for a seat, StageStart begins a stage, a touch of the finish asks whether the
 * user is through, and StageEndPush files the results, after which ToNextScene loads the next
 * course or shows the end. GameInfo holds what the server has told, and the pages hear of changes
 * through Watcher. One timer, asking_, serves both questions: while it runs an answer is awaited,
 * and answers that come later are dropped.
 */
#include "games/race/flow/SugarGame.h"

#include "avatar/CustomManager.h"
#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "games/module/MoxMessages.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"
#include "games/race/robots/RobotPlayRecordManager.h"
#include "games/race/robots/SugarRobotManager.h"
#include "hub/HomeController.h"
#include "net/http/ErrorCallback.h"
#include "net/http/SharedCall.h"
#include "net/socket/Networker.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/others/FreePlace.h"
#include "proto/records/RoomData.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sugarman.pb.h"
#include "room/GameProcedure.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/SceneDetailInfo.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(SugarGame, GameBase)

using Network::Opcode;
using enum GameCustomEvent;

// In seconds; it spaces the repeated requests and also delays a stage start after the phone slept.
constexpr float Patience = 3; // with the server, before it is asked once more

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }
static void Send(Opcode id, const Protos::Message& message) {
    Networker::GetInstance()->Send({id, message});
}

Ref<SugarGame> SugarGame::Running() {
    return GameProcedure::GetInstance()->RunningGame().As<SugarGame>();
}
Ref<SugerPlayer> SugarGame::Racer() { return OwnPlayer().As<SugerPlayer>(); }

// -- Its life --------------------------------------------------------------------------------------------------------

void SugarGame::Init(const Shared<Protos::RoomInfo>& roomInfo) {
    GameBase::Init(roomInfo);
    RoomInfo = roomInfo;
    // Without a stage there is no course to load, so the user is sent home before GameInfo is
    // made.
    if (!roomInfo->SugarMan || roomInfo->SugarMan->StageRoom.empty()) {
        Toast("房间错误");
        return LeaveGame();
    }
    GameInfo = Create<SugarGameData>(*roomInfo->SugarMan);
    Bus()->Broadcast(OPEN_SUGAR_VIEW);
    LoadStage(&SugarGame::InitGameMap);
}

// The same list serves to start and to stop listening, as the flag goes to Hearing; an event added
// here needs no second entry elsewhere.
void SugarGame::Listen(bool on) {
    Hearing change(this, on);
    change(SugarGameEvent::PlayerDeath, &SugarGame::OnPlayerDeath);
    change(SugarGameEvent::PlayerEnd, &SugarGame::OnPlayerEnd);
    change(MessageTypes::AiCreatSure, &SugarGame::OnAiCreate);
    change(Networker::LinkLost, &SugarGame::OnLinkLost);
}

void SugarGame::Shutdown() {
    GameBase::Shutdown();
    // Timers, robots and their records go even if the race never got as far as IsInit; what
    // follows that check is done once, as the flag is cleared while it is read.
    robotsSetOut_.Close();
    count_.Close();
    late_.Close();
    SugarRobotManager::Instance()->RemoveAllRobot();
    RobotPlayRecordManager::Instance()->ClearAll();
    if (!std::exchange(IsInit, false))
        return;
    if (GameInfo && !GameInfo->CurStage())
        Purse::Refresh(); // a prize comes also to who leaves before the last page
    ForgetStage();
    if (GameInfo)
        GameInfo->ClearAllOtherModel();
    if (auto racer = Racer())
        Destroy(&racer->ThisNode()); // the next race would take it for its own
    brask::uikit::Emvc::Inst()->ViewMgr()->CloseView(EnumUIView::UISugarView);
    Watcher::Dispatch(MessageTypes::camerachangeoffset, true, Vector3());
}

void SugarGame::LeaveGame() { HomeController::GetInstance()->BackHome(); }

// -- Before the first stage --------------------------------------------------------------------------------------------

void SugarGame::ReadyRequest() {
    // The timer calls this method again, so the request is repeated until TakeSeat or a refusal
    // closes it.
    asking_.Start(Patience, {this, &SugarGame::ReadyRequest});
    Protos::MPrepareRequest request;
    request.Ready = true;
    Send(Opcode::MPrepareRequest, request);
}

void SugarGame::ReadyResponse(const Any& message) {
    const auto& response = message.As<Protos::MPrepareResponse>();
    if (!asking_.IsRunning()) // a second answer
        return;
    if (!MoxMessages::IsGranted(response, response.Sit)) {
        asking_.Close();
        UniversalHnit::Show(2, "房间已满", "System");
        return LeaveGame();
    }
    TakeSeat(response.Sit);
}

// Reached from the response or from the user's own push, whichever comes first. Closing the timer
// makes the other one find nothing to settle, and the Racer check keeps a second avatar from being
// made.
void SugarGame::TakeSeat(unsigned sit) {
    asking_.Close();
    GameInfo->AddUser(Create<SugarUserData>(OwnId(), sit));
    if (!Racer())
        InitPlayer();
    Tell("prepare_obr_game", AboutStage());
}

void SugarGame::ReadyPush(const Any& message) {
    // A user who is no longer ready leaves the race's lists; others are added, or just get their
    // new seat if already known. The seat count is shown last, when the lists are up to date.
    const auto& push = message.As<Protos::MPreparePush>();
    if (!push.Ready)
        GameInfo->RemoveUser(push.UserId);
    else if (push.UserId != OwnId())
        GameInfo->AddUser(Create<SugarUserData>(push.UserId, push.Sit));
    else if (asking_.IsRunning()) // this push stands in for a lost answer
        TakeSeat(push.Sit);
    // Lines come with some users only; without them no path is handed on.
    SugarRobotManager::Lines lines;
    for (const auto& [scene, line] : push.StageLines)
        lines[scene] = line;
    if (!lines.empty())
        SugarRobotManager::Instance()->AddRobotPath(push.UserId, lines);
    ShowRacers();
    SeatRobot(push.UserId);
    ShowCount();
}

// Whoever is out, or still looks at the last race's result, would stand in the way.
void SugarGame::ShowRacers() const {
    for (const auto& [userId, avatar] : AiController::GetInstance()->All()) {
        // Status 0 means still in the race. An avatar whose user is not in GameInfo is hidden too.
        auto user = GameInfo->GetUser(userId);
        if (avatar)
            avatar->ThisNode().SetActive(user && user->Status == 0);
    }
}

void SugarGame::ShowCount() const {
    // A room without this setting shows 0 as its maximum, since GetSetting gives 0 for a missing
    // key.
    Watcher::Dispatch(SugarGameEvent::ReadyPush, int(GameInfo->Users.size()),
                      int(GameInfo->GetSetting(SugarSettingDefine::MaxPlayer)));
}

// Five in a row, one step apart.
Vector3 SugarGame::GetSitOffset(unsigned sit) {
    constexpr unsigned row = 5;
    // Seat 0 stands at x -2, z 2; seat 7 is 7 % 5 = 2 and 7 / 5 = 1, so x 0, z 1. The casts come
    // before the subtraction, since unsigned numbers would wrap below zero.
    return {float(sit % row) - 2, 0, 2 - float(sit / row)};
}
Vector3 SugarGame::GetSitPos(unsigned sit) const {
    // Without a scene or a birth point the seats are laid out around the origin.
    auto born = mScene ? mScene->GetBornPos() : nullptr;
    return (born ? born->Position() : Vector3()) + GetSitOffset(sit);
}
Quaternion SugarGame::GetSitRot() const {
    const Vector3 way = GameMap ? GameMap->MapDir() : Vector3();
    // The height is dropped so that racers stay upright on a course that climbs.
    return Quaternion::LookAlong({way.x, 0, way.z});
}

// -- A stage -------------------------------------------------------------------------------------------------------------

void SugarGame::StageStart(const Any& message) {
    constexpr double CatchingUp = 10; // seconds, until all that a phone missed has come
    // After the phone slept this message may be old: the room's record comes first, and tells how much time is left.
    if (woke_ && woke_->Since() < CatchingUp)
        return late_.Start(Patience, {this, [=, this] {
                                          woke_.reset();
                                          StageStart(message);
                                      }});
    const auto& push = message.As<Protos::MStageStartPush>();
    GameInfo->Round = push.StageIndex;
    // StageIndex counts from 1 and CurSceneIndex from 0: stage 2 is the course at index 1.
    GameInfo->StageBegan = Begun::AsTold();
    // Not counted on: the message that ended the last stage may be lost.
    GameInfo->CurSceneIndex = int(push.StageIndex) - 1;
    // The course can stand already, when the user left the result page early. Then the stage
    // begins at once; otherwise BeginStage is kept as a callback for when the course is there.
    if (!loadingScene && Racer() && onCourse_ == GameInfo->CurSceneIndex)
        return BeginStage();
    LoadSceneCompleteCb = {this, &SugarGame::BeginStage};
    if (Racer())
        ToNextScene(); // away from the last result, at which the user may still look
}

void SugarGame::OnReadyPopViewEnd() {
    if (GameMap)
        GameMap->CloseStartObstacle();
}

void SugarGame::Update() {
    constexpr float Interval = 0.3f, Slept = 2;
    // A single frame longer than two seconds is taken for sleep. This comes before the interval
    // check, which would otherwise return first on many frames and skip it.
    if (GameInfo && Clock::RealFrameTime() > Slept) {
        woke_ = Begun::JustNow();
        GameProcedure::GetInstance()->RestoreGameRequest();
    }
    // Frame times add up until 0.3 seconds are reached, so the ranking goes out about three times
    // a second, not with each frame.
    curinterval += Clock::FrameTime();
    if (curinterval < Interval)
        return;
    curinterval = 0;
    if (!isUpdateRank || !GameMap || !Racer())
        return;
    // With 8 still in the race and 3 of them through this round, the pages get 3 and 8. Those who
    // went out earlier are in neither number.
    auto isThrough = [&](const auto& user) { return user->HasCrossed(GameInfo->Round); };
    Watcher::Dispatch(SugarGameEvent::RankUpdate,
                      int(std::ranges::count_if(GameInfo->CurUsers, isThrough)),
                      int(GameInfo->CurUsers.size()));
}

// Asks at each touch of the finish, and again if no answer comes. While a course loads, the user still stands at the
// last one's finish.
void SugarGame::OnPlayerEnd() {
    // Once the user's crossing is filed, HasCrossed ends the asking, however often the finish is
    // touched. isUpdateRank is false between stages, so nothing is asked then either.
    auto self = GameInfo->GetSelf();
    if (asking_.IsRunning() || loadingScene || !isUpdateRank || !self ||
        self->HasCrossed(GameInfo->Round))
        return;
    // Started before sending, since both the response and the user's own push are ignored unless
    // this timer runs.
    asking_.Start(Patience, {this, &SugarGame::OnPlayerEnd});
    Send(Opcode::MStageCrossRequest, Protos::MStageCrossRequest());
}

void SugarGame::StageCrossResponse(const Any& message) {
    const auto& response = message.As<Protos::MStageCrossResponse>();
    // The push may have settled the crossing already; a second pass would move the racer and show
    // the result again.
    if (!asking_.IsRunning())
        return;
    if (MoxMessages::IsGranted(response, response.CrossIndex))
        return IsThrough(response.CrossIndex, response.CrossTime);
    // A refusal stops the repeats, and the next touch of the finish may ask anew.
    asking_.Close();
    ErrorCallback::Error(*response.Result);
}

// Both the response and the user's own push end here. The result is filed before the events go
// out, so a page that hears them can already read it from GameInfo.
void SugarGame::IsThrough(unsigned place, unsigned time) {
    asking_.Close();
    GameInfo->UserStageCross(OwnId(), GameInfo->Round, true, place, time);
    Watcher::Dispatch(SugarGameEvent::ShowPassResult, true);
    Watcher::Dispatch(SugarGameEvent::StagePush, int(place), OwnId());
    auto racer = Racer();
    if (racer)
        racer->Normal();
    if (!GameMap)
        return;
    // The racer is put in place before the end obstacle appears.
    if (racer)
        racer->ThisNode().SetPosition(GameMap->WithinEnd(racer->ThisNode().Position()));
    GameMap->ShowEndObstacle();
}

void SugarGame::StageCrossPush(const Any& message) {
    const auto& push = message.As<Protos::MStageCrossPush>();
    // The user's own push counts only while an answer is awaited; after the response it does
    // nothing.
    if (push.UserID == OwnId())
        return asking_.IsRunning() ? IsThrough(push.CrossIndex, push.CrossTime) : void();
    GameInfo->UserStageCross(push.UserID, push.StageIndex, true, push.CrossIndex, push.CrossTime);
    Watcher::Dispatch(SugarGameEvent::StagePush, int(push.CrossIndex), push.UserID);
}

void SugarGame::OnPlayerDeath() {
    // Who is already through is not put back on the course. Others return to the point the map
    // gives, or to a free place near it as FreePlace finds.
    auto self = GameInfo->GetSelf();
    bool isThrough = self && self->HasCrossed(GameInfo->Round);
    if (GameMap && !isThrough)
        PlayerController::GetInstance()->SetRolePosition(FreePlace::At(GameMap->RebornPos()));
}

void SugarGame::StageEndPush(const Any& message) {
    const auto& push = message.As<Protos::MStageFinishPush>();
    // The copies are made from live avatars, so this comes before the robots are dropped and
    // before StageCross marks who is out.
    GameInfo->CopyAllOtherModel(); // for the result
    DropRobots(push);
    GameInfo->StageCross(push);
    // StageCross has just set the user's Status, so this check cannot move above it.
    if (auto self = GameInfo->GetSelf(); loadingScene && self && self->Status == 1) {
        ForgetStage(); // the stage has ended before its course was built
        Watcher::Dispatch(SugarGameEvent::ShowReady, false); // hides the loading page
    }
    isUpdateRank = false;
    asking_.Close();
    robotsSetOut_.Close();
    RobotPlayRecordManager::Instance()->ClearAll();
    // Sent last, when results, places and CurSceneIndex are those of the finished stage.
    Watcher::Dispatch(SugarGameEvent::StageEnd, push);
}

// -- After it ----------------------------------------------------------------------------------------------------------------

void SugarGame::ToNextScene() {
    auto self = GameInfo->GetSelf();
    // A load under way is not started twice, and a user who is out stays with the result.
    if (loadingScene || !self || self->Status == 1)
        return;
    // StageEndPush has already moved CurSceneIndex on, so none here means that the last stage is
    // over.
    if (GameInfo->CurStage())
        return LoadStage(&SugarGame::ReloadGameMap);
    Log::Info("最后一关完成");
    ToFailSettlement();
}

void SugarGame::ToFailSettlement() { Watcher::Dispatch(SugarGameEvent::GameFinish, GameInfo); }
void SugarGame::FinishPush(const Any&) { ToFailSettlement(); }

void SugarGame::NextGame() {
    Bus()->Broadcast(OPEN_LOAD_VIEW, true);
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    // The id is copied into the callback, and GetRoomData is static, so neither needs this race
    // when the callback runs.
    std::string roomId = RoomSync::GetInstance()->GetRoomData()->room_id;
    HomeController::GetInstance()->BackHome1(
        [roomId] { GetRoomData(roomId); }); // this race is gone by then
}

void SugarGame::GetRoomData(const std::string& roomId) {
    auto enter = [](const Shared<RoomData>& room) { RoomDoors::Enter(room); };
    auto shut = [] { HomeController::GetInstance()->BackHomeFromLoading(); };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", roomId}},
                   SharedCall::Read("room_data", Callback<Shared<RoomData>>(enter)), shut);
}

// -- Analytics ---------------------------------------------------------------------------------------------------------------

Json SugarGame::AboutStage() const {
    // A room for 3 is reported as type 1, one for 4 as type 2, and so is a course whose info has
    // not come. The level counts from 1.
    constexpr int few = 4;
    bool isSmall = mCustomSceneInfo && mCustomSceneInfo->join_num < few;
    return Json::Object(
        {{"level", GameInfo ? GameInfo->CurSceneIndex + 1 : 1}, {"type", isSmall ? 1 : 2}});
}

void SugarGame::Tell(const char* event, const Json& properties) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event, properties);
}
