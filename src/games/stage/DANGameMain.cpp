/*
 * Leads a match through its stages, from entering the room to leaving it. For each stage
 * TryLoadStage clears the last one, and then download, generation and role follow one another by
 * callbacks up to OnRole. The server doesn't wait for that: createrole tells that the stage stands
 * here, gamebegain and startedAt_ what the server has said meanwhile, and whichever side comes
 * second goes on with BeginGame and StartStage. EndStage stops the counts, music and position
 * sharing; OnClear takes everything down.
 */
#include "games/stage/DANGameMain.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "core/world/Visit.h"
#include "games/framework/robots/MoxGameRobotService.h"
#include "games/module/MoxGameStateManager.h"
#include "games/module/MoxMessages.h"
#include "games/module/MoxScene.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "games/stage/DANSocketMain.h"
#include "games/stage/LoopMain.h"
#include "hub/HomeController.h"
#include "hub/jumps/NewJumpView.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/DANAudioMananer.h"
#include "proto/records/RoomData.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "room/GameExit.h"
#include "room/PlayerSync.h"
#include "room/RoomDoors.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunID.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/AskedNow.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"
#include "util/UtilTool.h"

namespace DANGame {

DESCRIBE(DanEScore, Record, FIELDS(Rank, Score, UserID))
DESCRIBE(DANGameMain, ManagerBase, FIELDS(audiomanager, socketmain))

using Mox_HL::DANGameStage, Mox_HL::EventType, Mox_HL::GameState, Mox_HL::HEventMain;
using Network::Opcode;

// -- In ----------------------------------------------------------------------------------------------------------------

Ref<DANGameMain> DANGameMain::Instance() { return *instance; }

void DANGameMain::Register() {
    // The lambda asks for the instance at each call, since every match has its own and there is
    // none in between.
    RoomService::Register([]() -> Ref<RoomService> { return Instance(); });
    constexpr auto last = MSceneType(298); // matches of other stages
    RoomKind::Add(MSceneType::DAN, last,
                  {.enter = &Enter,
                   .lacks = RoomKind::NotInMatches,
                   .people = RoomKind::Placed,
                   .back = RoomKind::Never});
}

void DANGameMain::Enter(const Shared<RoomData>& room, bool) {
    for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW,
                      GameCustomEvent::CLOSE_SHOP_VIEW, GameCustomEvent::CLOSE_MYCENTER_VIEW})
        SendMessage(page, true);
    // The screen turns before the match's pages open, since each page restores the screen that it found.
    auto open = [room] {
        InitEntity(room);
        SendMessage(GameCustomEvent::OPEN_DANMATCH_VIEW);
        // Closes the loading page, which teams and invitations open.
        LoadController::GetInstance()->PreLoadOk(false);
    };
    LandScapeChange::ScreenOrientation(true, Visit::Then(open));
}

void DANGameMain::InitEntity(const Shared<RoomData>& room) {
    // A match that is already there is kept, and the new room is ignored.
    if (*instance)
        return;
    auto node = ConstantUtils::LoadResouces<Node>("ManagerEntity/DANGameMain", {});
    node->SetName("DANGameMain");
    *instance = node->Get<DANGameMain>();
    (*instance)->GameMainInit(room);
}

void DANGameMain::GameMainInit(const Shared<RoomData>& room) {
    Init();
    roomData = room;
    // Set before the join, so that leaving while the join is still under way also clears this
    // manager.
    GameExit::GetInstance()->WhenLeft({this, &ManagerBase::Clear});
    PlayMusic("party_pipei");
    RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType(room->room_type), true);
}

void DANGameMain::Listen(bool on) {
    Hearing change(this, on);
    change(EventType::ChangeGameState, &DANGameMain::OnChangeState);
    change(MessageTypes::AiCreatSure, &DANGameMain::OnAvatar);
}

void DANGameMain::OnUpdate() {
    if (loopmain)
        loopmain->Loop();
}

void DANGameMain::PlayMusic(const std::string& name) {
    music_ = name;
    // The download may end after other music was asked for. Comparing with music_ drops the late
    // clip, and setting music_ to "" elsewhere cancels whatever is still on its way.
    auto came = [=, this](bool isThere) {
        if (isThere && music_ == name)
            audiomanager->Init(ResourceManager::GetInstance()->GetAudioClip(name));
    };
    DownLoadController::GetInstance()->AlAudioDown(name, {this, came}, true, DownType::Music);
}

void DANGameMain::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool) {
    // A repeated answer to the join must not replace the model of a running match.
    if (gamemodel)
        return;
    PlayerSync::Instance()->StopPush(); // between stages nobody has a place to share
    if (!room->Egg)
        return Fail("房间错误");
    loopmain = Create<Mox_HL::LoopMain>();
    gamemodel = Create<DANGameModel>(roomData, *room->Egg);
    socketmain->Init();
    AskForSeat();
    HEventMain::EventTrigger(EventType::ComeInGame);
}

// -- Who plays ---------------------------------------------------------------------------------------------------------

void DANGameMain::AskForSeat() {
    // Each call books the next one before it sends, so the request is repeated until OnSeat or
    // SetUser ends the waiting.
    asking_.Later({this, &DANGameMain::AskForSeat});
    Protos::EPrepareRequest request;
    request.Ready = true;
    DANSocketMain::DMMSend(Opcode::EPrepareRequest, request);
}

void DANGameMain::OnSeat(const Protos::EPrepareResponse& response) {
    asking_.End();
    // As requests are repeated, one may be refused because an earlier one already got the seat.
    // With the user's data in the model that refusal means nothing.
    if (!MoxMessages::IsGranted(response) && gamemodel->getmainplayerdata())
        return;
    if (!MoxMessages::IsGranted(response, response.Sit))
        return Fail(response.Result->Msg);
    SetUser(OwnId(), response.Sit, true);
    // Waits for more people, but not if nobody else is there.
    StartRoutine(IAddRobot(gamemodel->CurReadyPlayerCount() > 1 ? 60 : 0));
}

// Seats change here both for the user and for the others. The user's own leaving is never put into
// the model: it either fails the match or, once there are scores, is passed over.
void DANGameMain::SetUser(const std::string& userId, unsigned seat, bool ready) {
    if (!ready && userId == OwnId()) {
        if (scores().empty()) // after a match the server frees all seats
            Fail("加载太久，比赛已经开始");
        return;
    }
    gamemodel->SetUser(userId, seat, ready);
    if (!ready && crossed_.erase(userId) > 0)
        --crossnum; // who leaves doesn't count as through
    HEventMain::Send(EventType::PlayerReady, ready, userId);
    if (userId == OwnId())
        asking_.End();
    else
        StartRoutine(IAddRobot(0));
}

// One at a time: each that gets ready calls the next. Nobody comes once the match has begun.
Routine DANGameMain::IAddRobot(double wait) {
    // A wait of 60 becomes 60.5 to 61 seconds. The random part spreads the calls of several
    // clients, and the seats are counted after the wait because people may have come meanwhile.
    co_await Seconds(wait + GameTool::Random(0.5f, 1.f));
    if (curstageindex == 0 && gamemodel->CurReadyPlayerCount() < gamemodel->CurPlayerCount())
        Mox_HL::MoxGameRobotService::GetInstance()->AddRobot(MSceneType::DAN);
}

// Between stages they stand nowhere, and their places come from the stage before.
static void ShowOne(Ai& ai, bool show) {
    ai.SetEnabled(show);
    ai.HideModel(!show);
}
void DANGameMain::OnAvatar(const Ref<Ai>& ai) {
    // An avatar may finish loading at any moment, so it takes over the state that ShowPeople last
    // set for all.
    ShowOne(*ai, areShown_);
    if (mstatemanager && mstatemanager->StateAskedFor() == GameState::Over)
        StandOnPodium(*ai);
}

void DANGameMain::ShowPeople(bool show) {
    areShown_ = show;
    for (const auto& [id, ai] : AiController::GetInstance()->All())
        if (ai)
            ShowOne(*ai, show);
    if (auto player = OwnPlayer())
        player->HideModel(!show);
}

// -- The next stage ----------------------------------------------------------------------------------------------------

void DANGameMain::TryLoadStage(unsigned index) {
    if (asking_.IsWaiting()) // the stage begins, so the answer that gives the seat was lost
        SetUser(OwnId(), 0, true);
    EndStage();
    // Left standing, the flags and the time of the last stage would let the new one start before
    // it is loaded. Calls kept for the last stage are dropped with them.
    createrole = gamebegain = false;
    startedAt_.reset();
    untold_.clear();
    PlayMusic("party_pipei");
    CheckNewStage(index);
    if (!mstage)
        return Fail("暂未开放");
    SendMessage(GameCustomEvent::CLOSE_DANMATCH_VIEW);
    SendMessage(GameCustomEvent::CLOSE_DANLOADSCENE_VIEW); // it may still show the last stage
    SendMessage(GameCustomEvent::OPEN_DANLOADSCENE_VIEW);
    HEventMain::EventTrigger(EventType::StageLoadReady);
}

void DANGameMain::CheckNewStage(unsigned index) {
    PlayerController::GetInstance()->HidePlayer();
    // mstage is empty before the old stage is cleared, so nothing called from Clear finds a stage
    // half taken down.
    if (auto last = std::exchange(mstage, nullptr))
        last->Clear();
    const auto& match = gamemodel->roominfor;
    curstageindex = index;
    // Stages count from 1: index 1 takes StageRoom[0], and with three stages index 4 is refused.
    // mstage then stays null, which TryLoadStage answers with Fail.
    if (index == 0 || index > match.StageRoom.size())
        return Log::Error("the match has no stage " + ToText(index));
    mstage = DANGameStage::GetStage(match.StageRoom[index - 1]);
    if (mstage)
        mstage->Init(match, index);
}

void DANGameMain::StartLoadStage() {
    if (mstage)
        mstage->LoadStage({this, &DANGameMain::OnStageLoadComplete});
}
// Generation reports its failure through this method too, so both kinds end with the same message.
void DANGameMain::OnStageLoadComplete(bool isThere) {
    if (!isThere)
        return Fail("关卡下载失败，比赛继续进行，但你已离开");
    mstage->GenerateStage({this, &DANGameMain::OnStageGenerateComplete});
}
void DANGameMain::OnStageGenerateComplete(bool stands) {
    if (!stands)
        return OnStageLoadComplete(false);
    PlayerController::GetInstance()->CreateRole({this, [this, stage = mstage] {
                                                     // Gone when another stage has begun to load.
                                                     if (stage)
                                                         OnRole();
                                                 }});
}

void DANGameMain::OnRole() {
    createrole = true;
    auto player = PlayerController::GetInstance();
    // Control and the character controller stay off until StartStage, so the role keeps to the
    // born point while others still load.
    player->IsContorl = false;
    player->EnableCharacterController(false);
    player->SetRolePosition(mstage->Scene()->BornPoint());
    DANGameStage::SetAlive(false);
    ShowPeople(false);
    mstatemanager = ThisNode().Add<Mox_HL::MoxGameStateManager>();
    mstatemanager->Init(mstage->Kind());
    HEventMain::EventTrigger(EventType::StageGenerateEnd);
    // The server's word to begin came during loading; BeginGame only noted it then and is now run
    // in full.
    if (gamebegain)
        BeginGame();
}

void DANGameMain::SendLoadComplete() {
    DANSocketMain::DMMSend(Opcode::ERoomLoadCompleteNotify, Protos::ERoomLoadCompleteNotify());
}

void DANGameMain::BeginGame() {
    // Noted even if the role isn't there yet, since OnRole looks at it later.
    gamebegain = true;
    if (!createrole)
        return;
    SendMessage(GameCustomEvent::CLOSE_DANLOADSCENE_VIEW);
    mstatemanager->ChangeState(GameState::Start);
    if (startedAt_) // the server has started it while it loaded here
        StartStage();
}

void DANGameMain::OnChangeState(const GameState& state, const Any&) {
    switch (state) {
    // Init passes straight on to Idle. Playing is reached from OnCounted, and only there does the
    // user become alive and the match's music begin.
    case GameState::Init: return mstatemanager->ChangeState(GameState::Idle);
    case GameState::Playing: DANGameStage::SetAlive(true); return PlayMusic("party_bgm");
    case GameState::Over: return SendMessage(GameCustomEvent::OPEN_DANOVER_VIEW);
    case GameState::Quit: return GameQuit();
    default: return;
    }
}

// -- It is played ------------------------------------------------------------------------------------------------------

void DANGameMain::StageStart(const Protos::EStageStartPush& push) {
    gamemodel->SetId(push);
    // The moment is kept even if the stage still loads, so that StartStage can take off the time
    // that was lost.
    startedAt_ = Begun::AsTold();
    crossed_.clear();
    isThrough_ = false;
    outsAsked_ = 0;
    crossnum = 0;
    if (createrole)
        StartStage();
}

// One less than the seconds left is sent, so listeners get -1 when the count is over.
static void ShowCount(int left) { HEventMain::Send(EventType::GameCountTime, left - 1); }

void DANGameMain::StartStage() {
    AskedNow::ToAct();
    for (const char* deed : {TaskFunID::PlayGameTimes, TaskFunID::AchievementPakour})
        Deeds::Tell(deed);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    auto player = PlayerController::GetInstance();
    player->IsContorl = true;
    player->EnableCharacterController(true);
    HEventMain::EventTrigger(EventType::StageStart);

    // Who comes 2 seconds late counts down 1 second instead of 3, and a playing time of 180000
    // becomes 178. Both counts start together, so the countdown is part of the playing time.
    int late = int(startedAt_->Since());
    // Ends routines that still wait, such as a call for another robot.
    StopAllRoutines();
    count_.CountDown(std::max(3 - late, 0), &ShowCount, {this, &DANGameMain::OnCounted});
    CountPlayingTime(
        gamemodel->GetGameTime(int(gamemodel->roominfor.StageRoom[curstageindex - 1].RoomType)) /
            1000 -
        late);
    // Cleared so that waiting music that is still downloading can't start over the countdown's
    // clip.
    music_ = "";
    audiomanager->Stop();
    audiomanager->PlayClip("party_daoshu");

    if (auto avatar = OwnPlayer())
        PlayerSync::Instance()->AddSyncPosition(avatar);
    PlayerSync::Instance()->StartPush();
    ShowPeople(true);
    // The list is emptied before its calls run, so a call that adds to it doesn't disturb the
    // loop.
    for (const auto& tell : std::exchange(untold_, {}))
        tell();
}

void DANGameMain::WhenItStands(const Callback<>& tell) {
    // The call waits only while a stage is set and its role is missing; StartStage then makes it.
    // In any other case it runs at once.
    mstage && !createrole ? untold_.push_back(tell) : tell();
}

void DANGameMain::OnCounted() {
    ShowCount(0);
    // Leaving the countdown goes through the state manager, whose change of state brings
    // OnChangeState to make the user alive.
    mstatemanager->ChangeState(GameState::Playing);
}

// The last second shows as 0.
void DANGameMain::CountPlayingTime(int seconds) {
    playing_.CountDown(seconds, {this, [this](int left) {
                                     // With 30 seconds left 29 is shown; gametime holds the shown
                                     // value, and SetGameTime compares with that.
                                     gametime = std::max(left - 1, 0);
                                     HEventMain::Send(EventType::GamePlayingTime, gametime);
                                 }});
}

void DANGameMain::SetGameTime(int seconds) {
    // The time is only ever shortened: at 100 a call with 30 starts the count again from 30, at 12
    // it changes nothing.
    if (gametime >= seconds)
        CountPlayingTime(seconds);
}

void DANGameMain::PlayerCrossStage() {
    Protos::EStageCrossRequest request;
    // The index names the stage that is meant, as the answer may come when another one is already
    // loading.
    request.StageIndex = curstageindex;
    DANSocketMain::DMMSend(Opcode::EStageCrossRequest, request);
}
void DANGameMain::PlayerOutStage() {
    // Counts the requests without an answer; OnOutAnswer needs the number to understand a refusal.
    ++outsAsked_;
    Protos::EStageOutRequest request;
    request.StageIndex = curstageindex;
    DANSocketMain::DMMSend(Opcode::EStageOutRequest, request);
}

void DANGameMain::StageCross() {
    if (std::exchange(isThrough_, true)) // a second answer
        return;
    outsAsked_ = 0;
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    HEventMain::EventTrigger(EventType::StageCross);
    AiStageCross(OwnId(), Begun::AsTold()); // the server's push only tells of the others
}

void DANGameMain::AiStageCross(const std::string& userId, const Begun& then) {
    constexpr int LeftForTheOthers = 30;
    // Someone reported twice counts once, as the second insert fails. An empty id can't be told
    // apart, so it is counted each time but not announced.
    if (!userId.empty() && !crossed_.insert(userId).second)
        return;
    ++crossnum;
    if (!userId.empty())
        HEventMain::Send(EventType::PlayerCrossStage, crossnum, userId);
    // The first to get through cuts the time for the rest, reckoned from `then` and not from now,
    // so a late message gives no extra seconds. MuTouRen keeps its full time.
    if (mstage && mstage->Kind() != Mox_HL::GameType::MuTouRen)
        SetGameTime(then.Left(LeftForTheOthers));
}

// A second request is refused if the first one has put the user out and its answer was lost. Those who are through, or
// whose stage is over, have set the count to 0.
bool DANGameMain::OnOutAnswer(bool isGranted) {
    // After one request a refusal stays a refusal; after two it counts as granted. The number is
    // set to 0 either way, so the next answer is judged afresh.
    const bool isSecond = std::exchange(outsAsked_, 0) > 1;
    return isGranted || isSecond;
}
void DANGameMain::StageOut() {
    HEventMain::EventTrigger(EventType::StageOut);
    HEventMain::Send(EventType::PlayerOutStage, 0, OwnId());
}
void DANGameMain::StageOutPush(const Protos::EStageOutPush& push) {
    HEventMain::Send(EventType::PlayerOutStage, 0, push.UserID);
}

void DANGameMain::StageOver(const Protos::EStageFinishPush& finish) {
    estagefinish = finish;
    // Cleared before the test below, or a role that arrives late would begin a stage that is
    // already over.
    gamebegain = false;
    outsAsked_ = 0;
    if (!std::exchange(createrole, false)) // the stage has ended before it stood here
        return;
    EndStage();
    HEventMain::EventTrigger(EventType::StageOver);
}

// Called by StageOver and again by the next TryLoadStage, even before the first stage, so each
// step here has to bear being repeated with nothing running.
void DANGameMain::EndStage() {
    count_.Close();
    playing_.Close();
    music_ = "";
    audiomanager->Stop();
    PlayerSync::Instance()->StopPush();
    ShowPeople(false);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    DANGameStage::SetAlive(false);
}

// -- Out ---------------------------------------------------------------------------------------------------------------

void DANGameMain::GameQuit() {
    auto hub = HomeController::GetInstance();
    // The mark is used up by the first return, so later matches go back in the ordinary way.
    if (std::exchange(*NewJumpView::IsBackNew, false))
        hub->BackHome([] { SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::newmain); });
    else
        hub->BackHome();
}

// The last stage stays until the podium stands.
bool DANGameMain::IsUnderWay() const { return mstage && !GameExit::GetInstance()->ShowsResult(); }

void DANGameMain::AskToQuit() {
    // Asks only while a stage is there and no result is shown; otherwise there is nothing to lose
    // and the user leaves at once.
    IsUnderWay() ? LeaveQuestion::AskInGame({this, &DANGameMain::GameQuit}) : GameQuit();
}

void DANGameMain::PlayAgain() {
    // The callback holds the room itself and not `this`, because the manager is cleared and
    // destroyed on the way home.
    HomeController::GetInstance()->BackHome1([room = roomData] { RoomDoors::Enter(room); });
}

void DANGameMain::Fail(const std::string& why) {
    GameQuit();
    // An empty reason falls back to the general text, so the toast is never blank.
    Toast(why.empty() ? "房间错误" : why, 3);
}

// However the user leaves: see GameExit.
void DANGameMain::OnClear() {
    *instance = nullptr; // first, as another match may begin at once
    Mox_HL::MoxGameRobotService::GetInstance()->Clear();
    // Routines and counts end before the stage, the model and the loop are taken down, as their
    // callbacks use them.
    StopAllRoutines();
    count_.Close();
    playing_.Close();
    camera_.GiveBack();
    audiomanager->Clear();
    if (mstage)
        mstage->Clear();
    socketmain->Clear();
    if (loopmain)
        loopmain->Clear();
    if (moverscene)
        moverscene->Clear();
    for (auto page : {EnumUIView::DANMatchView, EnumUIView::DANLoadSceneView,
                      EnumUIView::DANGameView, EnumUIView::DANOverView})
        brask::uikit::Emvc::Inst()->ViewMgr()->CloseView(page);
    // These three are objects of their own, so they are destroyed one by one; some are null if the
    // user left before the join was answered.
    for (Ref<Object> part :
         {Ref<Object>(loopmain), Ref<Object>(gamemodel), Ref<Object>(moverscene)})
        Destroy(part);
    // The node goes last, since everything above still works with this manager's members.
    Destroy(&ThisNode());
}

void DANGameMain::LoadFileBytes(const std::string& name, const Callback<std::string>& callback) {
    UtilTool::LoadFileBytes(name, callback);
}

} // namespace DANGame
