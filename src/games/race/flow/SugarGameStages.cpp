// How the obstacle race gets from course to course.
#include "chat/panel/CommonChatSystemController.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/CharacterController.h"
#include "games/module/MoxScene.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"
#include "hub/HomeController.h"
#include "net/http/WebManager.h"
#include "npc/timeline/TimeLineManager.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerGameComponentManager.h"
#include "player/hud/RefreshSceneView.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "scene/RefreshGI.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/SceneDetailInfo.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/AskedNow.h"

using enum GameCustomEvent;

constexpr const char* Opening = "begin"; // a line of a course

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

// -- Loading -------------------------------------------------------------------------------------------------------------

// `built` isn't called if the user leaves or another stage is loaded meanwhile.
void SugarGame::LoadStage(void (SugarGame::*built)()) {
    // The steps are a chain of callbacks: fetch the scene's data, turn the screen, take the old
    // course away, load, generate, make the map, call `built`. Until the map is there loadingScene
    // stays true, so CatchUp leaves a stage that has begun to OnCourse.
    loadingScene = true;
    asking_.Close();
    course_.Next();
    SceneDetail = nullptr;         // it describes the last course
    const bool isFirst = !Racer(); // the user still sees where they come from
    if (!isFirst)
        ShowLoading(false);
    auto about = [this](const Shared<SceneDetailInfo>& detail) {
        SceneDetail = detail;
        ShowLoading(false);
    };
    auto came = [=, this](const Shared<CustomScenesData>& scene,
                          const Shared<CustomSceneInfo>& info) {
        mCustomSceneInfo = info;
        Build(scene, built);
    };
    auto refused = [this](const Json& reply) { StageRefused(reply["message"].AsText()); };
    RefreshSceneProxy::GetRoomSceneData(GameInfo->CurStage()->RoomId, course_.IfWanted(came),
                                        course_.IfWanted(about), course_.IfWanted(refused),
                                        isFirst ? Asking::Busy : Asking::Quiet);
}

void SugarGame::StageRefused(const std::string& why) {
    Toast(why.empty() ? "房间错误" : why);
    LeaveGame();
}

void SugarGame::Build(const Shared<CustomScenesData>& scene, void (SugarGame::*built)()) {
    LoadController::GetInstance()->CloseView();
    Bus()->Broadcast(CLOSE_HOME_VIEW, true);
    Bus()->Broadcast(CLOSE_MAIN_VIEW, true);
    TimeLineManager::GetInstance()->StartLoad(scene->scene_id, true,
                                              RoomSync::GetInstance()->room_Data());
    auto stands = [=, this](bool isThere) {
        if (!isThere)
            return StageRefused("");
        mScene = stage_->Built();
        if (auto light = Node::FindBehaviour<RefreshGI>())
            light->UpdateEnvironment();
        GameMap = Create<SugarGameMap>(mScene);
        // Only now that GameMap is set: once this is false and there is a racer, CatchUp may run
        // BeginStage at once, which uses GameMap.
        loadingScene = false;
        (this->*built)();
    };
    auto loaded = [=, this](bool isThere) {
        if (!isThere)
            return StageRefused("");
        place_ = Create<Node>("RefreshSceneNode");
        stage_->Generate(place_, course_.IfWanted(stands));
    };
    auto turned = [=, this] {
        // Has to come before the new stage is stored, since it clears and destroys whatever stage_
        // holds. The old course also stays in place this way while the data is fetched and the
        // screen turns.
        TakeStageAway();
        stage_ = Create<Mox_HL::MoxScene>(scene);
        stage_->LoadScene(course_.IfWanted(loaded));
    };
    LandScapeChange::ScreenOrientation(true, course_.IfWanted(turned));
}

void SugarGame::TakeStageAway() {
    if (auto racer = Racer())
        racer->Normal(); // ends its slide, which goes with the course
    // The walls are nodes of their own without a parent, so they have to be closed through the map
    // before it goes; clearing the stage wouldn't reach them. The exchange empties the member, so
    // a second call skips this.
    if (auto map = std::exchange(GameMap, nullptr)) {
        map->CloseStartObstacle();
        map->CloseEndObstacle();
        Destroy(map);
    }
    mScene = nullptr;
    if (auto stage = std::exchange(stage_, nullptr)) {
        stage->Clear();
        Destroy(stage);
    }
    Destroy(std::exchange(place_, nullptr));
}

// Next() comes first: it makes the callbacks of a running load unwanted, so no late answer builds
// a course after this one is taken away. Emptying LoadSceneCompleteCb does the same for a stage
// that waits to begin.
void SugarGame::ForgetStage() {
    course_.Next();
    loadingScene = isUpdateRank = false;
    asking_.Close();
    LoadSceneCompleteCb = {};
    TimeLineManager::GetInstance()->OnLineEnd.Remove({this, &SugarGame::OnCameraMoveEnd});
    TakeStageAway();
}

// The index counts from 0 and the page from 1, so index 2 shows as round 3. Name and picture stay
// empty until the course's details have come, which is why LoadStage calls this again then.
void SugarGame::ShowLoading(bool isComplete) const {
    auto data = Create<SugarLoadData>();
    data->roomName = RoomInfo->RoomId;
    data->checkPoint = SceneDetail ? std::string(SceneDetail->scene_name) : "";
    data->mainbgpath = SceneDetail ? std::string(SceneDetail->scene_bg) : "";
    data->round = GameInfo->CurSceneIndex + 1;
    data->isComplete = isComplete;
    Watcher::Dispatch(SugarGameEvent::StageLoading, data);
}

// -- The first course ------------------------------------------------------------------------------------------------------

void SugarGame::InitPlayer() {
    PlayerController::GetInstance()->CreateRole({this, &SugarGame::OnAvatar});
}

// The racer takes the place of the ordinary avatar.
void SugarGame::OnAvatar() {
    auto controller = PlayerController::GetInstance();
    auto sync = PlayerSync::Instance();
    auto ordinary = controller->roles();
    Node& avatar = ordinary->ThisNode();
    avatar.SetLocalRotation({});
    if (auto collider = avatar.Get<engine::CharacterController>())
        collider->SetEnabled(false);
    // The node stays and only the role on it is exchanged, so `avatar` can still be used after the
    // ordinary role is gone. The sync has to let go of that role first, or it would hold on to a
    // destroyed one.
    sync->RemoveSyncPositionBase(ordinary);
    DestroyNow(ordinary);
    auto racer = avatar.Add<SugerPlayer>();
    controller->SetRole(racer);
    if (auto self = GameInfo->GetSelf()) {
        racer->ThisNode().SetPosition(GetSitPos(self->Sit));
        racer->ThisNode().SetRotation(GetSitRot());
    }
    sync->AddSyncPosition(racer);
    sync->StartPush();
    avatar.GetOrAdd<PlayerGameComponentManager>()->Init(Ref<Player>(racer));

    LoadController::GetInstance()->CloseView();
    Bus()->Broadcast(OPEN_REFRESHSCENE_VIEW, false);
    Watcher::Dispatch(MessageTypes::camerastartpos);
    auto page = RefreshSceneController::GetInstance()->refreshSceneView;
    Bus()->Broadcast(CommonChatSystemView,
                     CommonChatSystemController::Opening{page, mCustomSceneInfo,
                                                         RoomSync::GetInstance()->room_Data()});
    Bus()->Broadcast(OlnyShowTalk);
    InitGameComplete();
}

void SugarGame::InitGameComplete() {
    PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(RoomSync::GetInstance()->GetRoomData());
    // A callback that waits here means that the stage has begun while the course was loading, so
    // there is no point in asking who is ready.
    if (GameInfo->Stage->StageStatus == 0 && !LoadSceneCompleteCb)
        Watcher::Dispatch(SugarGameEvent::ShowReady, true);
    constexpr float Soon = 0.2f; // the page has to be there
    count_.Start(Soon, {this, [this] { ShowCount(); }});
    // Added before OnCourse, which may run BeginStage and with it the opening line; the countdown
    // then depends on this event.
    TimeLineManager::GetInstance()->OnLineEnd.Add({this, &SugarGame::OnCameraMoveEnd});
    OnCourse();
}

// -- The next ones -----------------------------------------------------------------------------------------------------------

void SugarGame::ReloadGameMap() {
    // Unlike in OnAvatar, the role and its sync are kept: the same racer only moves to its seat on
    // the new course.
    auto controller = PlayerController::GetInstance();
    if (auto self = GameInfo->GetSelf())
        controller->SetRolePosition(GetSitPos(self->Sit));
    if (auto racer = Racer())
        racer->Normal();
    AIReload();
    Watcher::Dispatch(MessageTypes::camerastartpos);
    OnCourse();
}

// All is there: a stage may have begun meanwhile.
void SugarGame::OnCourse() {
    onCourse_ = GameInfo->CurSceneIndex;
    ShowLoading(true);
    ShowRacers();
    for (const auto& user : GameInfo->CurUsers)
        SeatRobot(user->UserId);
    const float ahead = GetSitRot().Angles().y;
    PlayerController::GetInstance()->SetRoleEuler({0, ahead, 0});
    Watcher::Dispatch(MessageTypes::cameratargerotatey, ahead);
    constexpr Vector3 Behind{0, 0.5f, -3};
    // Offsets add up: back to none first.
    Watcher::Dispatch(MessageTypes::camerachangeoffset, true, Vector3());
    Watcher::Dispatch(MessageTypes::camerachangeoffset, false, Behind);
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->SetDownLimit(5);
    // Begins the stage if its start was heard during loading. The callback is taken out before the
    // call, so it runs once, and one that is set during the call isn't wiped afterwards.
    std::exchange(LoadSceneCompleteCb, {})();
}

void SugarGame::AIReload() {
    for (const auto& [userId, avatar] : AiController::GetInstance()->All())
        if (avatar)
            avatar->ResetRbModule();
}

// -- A stage begins ------------------------------------------------------------------------------------------------------------

void SugarGame::BeginStage() {
    // A client that gets here 12.7 s after the start keeps 12 in Missed, as the cast drops the
    // fraction, while the moving obstacles get the full 12.7.
    const double late = GameInfo->StageBegan.Since();
    GameInfo->Missed = int(late);
    AskedNow::ToAct();
    Watcher::Dispatch(SugarGameEvent::ShowReady, false);
    auto story = TimeLineManager::GetInstance();
    // With an opening line the countdown waits for its end, by way of OnCameraMoveEnd. What
    // follows below doesn't wait for either.
    if (story->HasLine(Opening))
        story->StartLine(Opening);
    else
        CountDown();
    // From now on OnAiCreate may set out robots whose avatars come after the timer below has
    // fired.
    isUpdateRank = true;
    GameMap->RestartTweenComs(float(late));
    // SetOut takes the same LearnedStart off the time since the stage began. A prompt client thus
    // plays the recorded runs from about 0, and one that is 12.7 s late from about 12.7.
    robotsSetOut_.Start(LearnedStart, {this, &SugarGame::StartRobot});
    Json about = AboutStage();
    about.Set("scene_name", SceneDetail ? std::string(SceneDetail->scene_name) : "");
    Tell("start_obr_game", about);
}

void SugarGame::CountDown() {
    Watcher::Dispatch(SugarGameEvent::StageStart, Callback<>(this, &SugarGame::OnReadyPopViewEnd));
}

// Hears of other lines that end, too; without the check one of them would start the countdown
// again.
void SugarGame::OnCameraMoveEnd(const std::string& lineName) {
    if (lineName == Opening)
        CountDown();
}
