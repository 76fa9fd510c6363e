/*
 * Runs the hiding game on the client, from entering the room to the result of each round.
 * InitEntity builds the single instance and JoinGame asks for the room; RoomJoinOk then creates
 * the model, or hands a repeated join to ComeBack. SetUser keeps model, players and state in step
 * when seats change. A round goes through BeginGame, GmmeGetIdentity, Active and GameOver, with
 * begun_ as the clock behind its countdowns. The model exists from the first successful join on,
 * so code that may run earlier has to check for it.
 */
#include "games/hiding/DMMGameMain.h"

#include "chat/heads/VoiceUISet.h"
#include "components/courses/RevivePointComponent.h"
#include "components/framework/GameComponentManager.h"
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/scene/Tween.h"
#include "games/framework/robots/MoxGameRobotService.h"
#include "games/hiding/DMMGameModel.h"
#include "games/hiding/DMMPlayer.h"
#include "games/hiding/DMMPlayerController.h"
#include "games/hiding/DMMSocketMain.h"
#include "games/module/MoxGameStateManager.h"
#include "games/module/MoxMessages.h"
#include "hub/HomeController.h"
#include "net/http/ErrorCallback.h"
#include "net/socket/Networker.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/GamePlayerManager.h"
#include "proto/records/RoomData.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "room/GameExit.h"
#include "room/RoomSync.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"
#include "util/UtilTool.h"

DESCRIBE(DMMGameMain, ManagerBase, FIELDS(socketmain))

using brask::events::GameCustomEvent;
using DMMGame::DMMPlayer, DMMGame::DMMSocketMain, DMMGame::IdentityData;
using Mox_HL::EventType, Mox_HL::GameState, Mox_HL::HEventMain, Network::Opcode;

void DMMGameMain::Listen(bool on) {
    Hearing change(this, on);
    change(MessageTypes::AiCreatSure, &DMMGameMain::OnAvatar);
    change(Networker::LinkLost, &DMMGameMain::OnLinkLost);
    change(EventType::GetIdentity, &DMMGameMain::OnGetIdentity);
    change(EventType::ChangeWatcher, &DMMGameMain::OnWatch);
}

// -- In, and out again -------------------------------------------------------------------------------------------------

void DMMGameMain::Register() {
    // A function is registered rather than an object, so the instance is looked up when the
    // service is wanted.
    RoomService::Register([]() -> Ref<RoomService> { return Instance(); });
}

void DMMGameMain::InitEntity(const Shared<RoomData>& roomData, const Ref<Node>&) {
    // While a game exists, a second call changes nothing.
    if (*instance)
        return;
    SendMessage(GameCustomEvent::OlnyShowTalk);
    auto node = ConstantUtils::LoadResouces<Node>("ManagerEntity/DMMGameMain", {});
    node->SetName("DMMGameMain");
    auto game = *instance = node->Get<DMMGameMain>();
    game->Init();
    // Leaving the room by GameExit clears the game, which ends in OnClear.
    GameExit::GetInstance()->WhenLeft({game, &ManagerBase::Clear});
    game->roomData = roomData;
    game->playermanager = Create<Mox_HL::GamePlayerManager>();
    auto things = Mox_HL::GameComponentManager::Instance();
    // The rotation that the door has on entry counts as shut, and TurnDoor goes back to it.
    // Without a component tagged "door", TurnDoor does nothing.
    if (auto tagged = things ? things->GetComponentByTag("door") : nullptr) {
        game->door = &tagged->ThisNode();
        game->shut_ = game->door->Rotation();
    }
    game->mstatemanager = game->ThisNode().Add<Mox_HL::MoxGameStateManager>();
    game->mstatemanager->Init(Mox_HL::GameType::DMM);
}

void DMMGameMain::JoinGame(const Callback<>& joined) {
    // Kept until RoomJoinOk has set up the game. A join after a lost link goes to ComeBack and
    // doesn't call it again.
    joinhandle = joined;
    RoomSync::GetInstance()->RoomJoin(roomData, roomData->scene_id, MSceneType(roomData->room_type),
                                      true);
}

static void LookAhead() {
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->StartBehind();
}

void DMMGameMain::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool) {
    if (!room->DMM) {
        Toast("房间错误");
        return GameQuit();
    }
    // A model that is already here means that the link was lost and the room joined anew.
    if (gamemodel)
        return ComeBack(*room->DMM);
    PlayerController::GetInstance()->IsContorl = true;
    gamemodel = Create<DMMGame::DMMGameModel>(*room->DMM);
    socketmain->Init();
    auto pages = brask::uikit::Emvc::Inst()->EventBus();
    pages->Broadcast(GameCustomEvent::StartLearnGuiderViewClose);
    // The page is opened before the loop below, whose SetUser calls send PlayerReady, so it can
    // hear of those who are already seated.
    pages->Broadcast(GameCustomEvent::OPEN_DMMGAME_VIEW);
    for (const auto& user : gamemodel->useriddic.m_base_TValue())
        if (user->UserId != OwnId()) // the user has to ask for a seat anew
            SetUser(user->UserId, user->Sit, true);
    PlayerController::GetInstance()->SetRoleEuler({0, -90, 0});
    LookAhead();
    joinhandle();
}

// Before a game, a lost link costs the seat. In one the user plays on, unless they have missed its end.
void DMMGameMain::ComeBack(const Protos::DMMInfo& game) {
    auto isIn = [&](const std::string& userId) {
        return std::ranges::count(game.Users, userId, &Protos::DMMUser::UserId) > 0;
    };
    const auto self = std::ranges::find(game.Users, OwnId(), &Protos::DMMUser::UserId);
    const bool hasSeat = self != game.Users.end();
    auto own = isready_ ? gamemodel->getmainplayerdata() : nullptr;
    // A round runs here, but the server doesn't list the user any more: it ended without them.
    if (IsUnderWay() && !hasSeat)
        return EndWithoutUser();
    // Whoever left during the gap gives up their seat here. The user's own seat is dealt with at
    // the end.
    for (const std::string& userId : List(gamemodel->useriddic.m_base_key()))
        if (userId != OwnId() && !isIn(userId))
            SetUser(userId, 0, false);
    for (const auto& user : game.Users)
        if (auto known = gamemodel->useriddic.getDataByKey(user.UserId)) {
            // Just the finds that were missed are made up for, so those known already aren't
            // announced twice.
            if (!user.KilledBy.empty() && !known->KilledBy.IsSet())
                Found(user.UserId, user.KilledBy);
        } else if (user.UserId != OwnId() || isready_) {
            SetUser(user.UserId, user.Sit, true);
        }
    if (hasSeat && self->Identity != DMMGame::Unknown && own && !own->indentitycard)
        GmmeGetIdentity(int(self->Identity)); // the card was dealt while the link was lost
    // Not earlier: GmmeGetIdentity may call BeginGame with StartWithoutUser, which reckons the
    // beginning from lost_.
    lost_.reset();
    // This also holds if the card above has just begun the round, since BeginGame asks for the
    // Start state.
    if (mstatemanager->StateAskedFor() == GameState::Start)
        StartRoutine(ICatchUp());
    if (hasSeat || !isready_)
        return;
    // The lost link has cost the seat.
    gamemodel->SetUser(OwnId(), 0, false);
    // The model has given up the seat, and this tells the listeners before a new one is asked for.
    HEventMain::Send(EventType::PlayerReady, false, OwnId());
    PlayerReady(true);
}

void DMMGameMain::OnLinkLost() { // again with each try that fails
    if (!lost_)
        lost_ = Begun::JustNow();
}

// The server doesn't say when it began: soon after the link broke, or it would have given the seat to somebody else.
Begun DMMGameMain::StartWithoutUser() const {
    constexpr double Noticed = 4; // seconds
    // A link lost 10 seconds ago gives a beginning 6 seconds ago; one lost 3 seconds ago would
    // give -1, which is raised to 0.
    return lost_ ? Begun::Ago(std::max(lost_->Since() - Noticed, 0.)) : Begun::JustNow();
}

// The server doesn't repeat what it said while the link was lost, so each side also begins by the clock.
Routine DMMGameMain::ICatchUp() {
    constexpr double Late = 3; // seconds that the server may be behind the client's count
    // With a count of 10, cards is 13. If the round began 4 seconds ago, the first wait is 9
    // seconds.
    const double cards = gamemodel->GetGameCountTime() + Late;
    auto isWaiting = [this] { return mstatemanager->StateAskedFor() == GameState::Start; };
    co_await RealSeconds(cards - begun_.Since());
    // The state has moved on in the meantime, so there is nothing left to catch up with.
    if (!isWaiting())
        co_return;
    if (auto own = gamemodel->getmainplayerdata(); !own || !own->indentitycard)
        co_return EndWithoutUser();
    Active(true);
    // Reckoned from the beginning again, not from the end of the first wait: with a count of 10
    // and a waiting time of 30, it ends 43 seconds after the start. A hider is playing by then, so
    // the check below leaves the call to a seeker.
    co_await RealSeconds(cards + gamemodel->GetGameWaitTime() - begun_.Since());
    if (isWaiting())
        Active(false);
}

void DMMGameMain::EndWithoutUser() {
    Toast("连接中断，游戏已经结束", 3);
    GameQuit();
}

void DMMGameMain::GameQuit() { HomeController::GetInstance()->BackHome(); }

void DMMGameMain::OnClear() {
    *instance = nullptr;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_DMMGAME_VIEW);
    Mox_HL::MoxGameRobotService::GetInstance()->Clear();
    socketmain->Clear();
    // EndGame still needs the players, so it comes before their manager is cleared and destroyed.
    // It also works without a model, because ShowOnlyPlayers(false) doesn't look at it.
    EndGame();
    playermanager->Clear();
    mstatemanager->Clear();
    Destroy(playermanager);
    // There is none if the user leaves before the join has succeeded.
    if (gamemodel)
        Destroy(gamemodel);
    Destroy(&ThisNode());
}

// The state alone isn't enough: without a player of their own the user doesn't take part.
bool DMMGameMain::IsUnderWay() const {
    const auto state = mstatemanager->StateAskedFor();
    return mplayer() && (state == GameState::Start || state == GameState::Playing);
}

// -- Who plays -----------------------------------------------------------------------------------------------------------

Ref<DMMPlayer> DMMGameMain::mplayer() const { return playermanager->mainplayer().As<DMMPlayer>(); }

void DMMGameMain::PlayerReady(bool ready) {
    // Sets up the same request to be made again, until an answer or a push ends the asking; a lost
    // answer would otherwise leave the user waiting.
    asking_.Later({this, [=, this] { PlayerReady(ready); }});
    // This is the user's wish, set before the server agrees. Whether they have a seat is what the
    // model says.
    isready_ = ready;
    Protos::DMMPrepareRequest request;
    request.Ready = ready;
    DMMSocketMain::DMMSend(Opcode::DMMPrepareRequest, request);
}

// Who stops waiting isn't counted any more, even before the answer: somebody else may have their seat by then.
int DMMGameMain::ReadyCount() const {
    // If the model counts 4 with the user among them, and they have just stopped waiting, the
    // result is 3.
    return gamemodel->CurReadyPlayerCount() - int(!isready_ && gamemodel->IsReady(OwnId()));
}

void DMMGameMain::OnSeat(const Protos::DMMPrepareResponse& response) {
    if (!asking_.IsWaiting())
        return; // a second answer, or the push to all was quicker
    asking_.End();
    // A seat is part of the check when one was asked for; giving it up passes 0 instead.
    if (MoxMessages::IsGranted(response, isready_ ? response.Sit : 0))
        return SetUser(OwnId(), response.Sit, isready_);
    // Refused: the wish goes back to what the model knows, which undoes what PlayerReady set in
    // advance.
    isready_ = gamemodel->IsReady(OwnId());
    ErrorCallback::Error(*response.Result);
}

// The model is changed first, because the record for the player is made from its entry. Without an
// avatar no player is added yet; for the others OnAvatar does it later.
void DMMGameMain::SetUser(const std::string& userId, unsigned seat, bool ready) {
    gamemodel->SetUser(userId, seat, ready);
    auto record = Create<Mox_HL::GamePlayerData>(gamemodel->useriddic.getDataByKey(userId));
    const bool isOwn = userId == OwnId();
    if (isOwn)
        asking_.End();
    if (ready && isOwn && OwnPlayer())
        playermanager->SetMainPlayer(Create<DMMPlayer>(OwnPlayer(), record));
    else if (auto ai = isOwn ? nullptr : AiController::GetInstance()->GetAi(userId); ready && ai)
        playermanager->AddPlayer(Create<DMMPlayer>(ai, record));
    HEventMain::Send(EventType::PlayerReady, ready,
                     userId); // whoever isn't is taken from the players
    if (isOwn)
        mstatemanager->ChangeState(ready ? GameState::Ready : GameState::Quit);
    // Stays set after the user's first seat, so from then on changes by others bring robots, too.
    autoaddai |= isOwn && ready;
    if (autoaddai) // people get some time to take the seats before robots do
        StartRoutine(IAddRobot(!isOwn ? 0 : gamemodel->CurReadyPlayerCount() > 1 ? 1 : 60));
}

// Only while the user waits: otherwise the next game would begin without them.
Routine DMMGameMain::IAddRobot(double wait) {
    co_await Seconds(wait + 0.5);
    // Checked after the wait, in which the user may have left the seat or people may have filled
    // the rest. One call adds one robot at most: with 3 of 4 ready it comes, with 4 of 4 it
    // doesn't.
    if (mstatemanager->StateAskedFor() == GameState::Ready &&
        gamemodel->CurReadyPlayerCount() < gamemodel->CurPlayerCount())
        Mox_HL::MoxGameRobotService::GetInstance()->AddRobot(MSceneType::DMM);
}

// Somebody may be ready before their avatar is here.
void DMMGameMain::OnAvatar(const Ref<Ai>& ai) {
    // An avatar that arrives during a round has to be hidden as well if its user doesn't play.
    if (IsUnderWay())
        ShowOnlyPlayers(true);
    auto user = gamemodel ? gamemodel->useriddic.getDataByKey(ai->AiUserId) : nullptr;
    if (!user)
        return;
    auto player = Create<DMMPlayer>(ai, Create<Mox_HL::GamePlayerData>(user));
    playermanager->AddPlayer(player);
    // Somebody found before their avatar came, or came back, is entered as out of the round.
    player->playing = !user->KilledBy.IsSet();
}

// -- It begins -----------------------------------------------------------------------------------------------------------

void DMMGameMain::BeginGame(const Begun& since) {
    if (isready_ && asking_.IsWaiting()) // the seat is theirs, and only the answer is missing
        SetUser(OwnId(), 0, true);
    if (!gamemodel->IsReady(OwnId()))
        return; // they only watch
    // Set before the state changes, because the countdowns of the new state are reckoned from it.
    begun_ = since;
    mstatemanager->ChangeState(GameState::Start);
    // Zero on both axes ends a movement that is still going on when control is taken away below.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    GameExit::GetInstance()->Begin();
    PlayerController::GetInstance()->IsContorl = false;
    TurnDoor(false);
    ShowOnlyPlayers(true);
}

// Whoever doesn't play is hidden: they would be taken for somebody who hides.
void DMMGameMain::ShowOnlyPlayers(bool on) {
    for (const auto& [userId, avatar] : AiController::GetInstance()->All())
        if (avatar)
            avatar->ThisNode().SetActive(!on || gamemodel->IsReady(userId));
}

// The additional second is also in StartGameWaitTime, so the waiting time follows where this count
// ends. With a count of 10 both take 11 seconds.
int DMMGameMain::LeftToStart() const { return begun_.Left(gamemodel->GetGameCountTime() + 1); }

void DMMGameMain::GmmeGetIdentity(int identity) {
    auto user = gamemodel->getmainplayerdata();
    if (!user)
        return;
    // ICatchUp and Active take a missing card to mean that no role has been dealt, so it is set
    // before anything below.
    user->indentitycard = IdentityData::Of(identity);
    user->Identity = unsigned(identity);
    // The word that it begins was lost with the link.
    if (mstatemanager->StateAskedFor() == GameState::Ready)
        BeginGame(StartWithoutUser());
    // For a seeker the names are off, as they would give the hidden away. Found turns them on for
    // whoever is found, and EndGame for everybody.
    VoiceUISet::PersonHintStatus(identity == DMMGame::Hider); // names show through walls
    HEventMain::Send(EventType::ShowIdentity, user->indentitycard);
    // Each places their own avatar, and the others see it there.
    const auto seats = RevivePointComponent::GetInitRevivePoints();
    auto player = PlayerController::GetInstance();
    // Seats count from 1, so seat 3 takes seats[2]. Seat 0, or one beyond the points of the room,
    // leaves the avatar where it is.
    if (user->Sit > 0 && user->Sit <= seats.size())
        player->SetRolePosition(seats[user->Sit - 1]);
    player->SetRoleEuler({0, 90, 0});
    LookAhead();
    TurnDoor(true);
}

void DMMGameMain::TurnDoor(bool open) {
    constexpr float Wait = 1, Turning = 1;
    if (!door)
        return;
    // An opening that still runs would turn the door again after it was shut.
    engine::KillTweens(door);
    if (!open)
        return door->SetRotation(shut_);
    engine::StartTween(door, Wait + Turning, [door = door, from = shut_](float part) {
        // One tween covers both wait and turn. Over 2 seconds, part 0.5 gives 0, part 0.75 gives
        // 0.5 and part 1 gives 1. The easing has to be linear, or the wait would no longer last
        // its second.
        float turned = std::max(0.f, part * (Wait + Turning) - Wait) / Turning;
        door->SetRotation(engine::Mix(from, Quaternion(), turned));
    }).SetEase(engine::Ease::Linear);
}

// Counts down the waiting time and then the seeking, both from begun_, so a late call shows what
// is really left. With a count of 10, 30 to wait and 300 to seek, the wait ends at 41 and the
// seeking at 341; a call at 20 starts with 21. An early call is held at the full 30.
void DMMGameMain::StartGameWaitTime() {
    const int whole = gamemodel->GetGameWaitTime();
    const int all = gamemodel->GetGameCountTime() + 1 + whole; // after the count to the start
    auto show = [](int left) { HEventMain::Send(EventType::GameWaitTime, left); };
    auto seek = [=, this] {
        show(0);
        // With no playing time set, no second countdown starts.
        if (const int seeks = gamemodel->GetGamePlayingTime(); seeks > 0)
            wait_.CountDown(std::min(begun_.Left(all + seeks), seeks),
                            [](int left) { HEventMain::Send(EventType::GamePlayingTime, left); });
    };
    wait_.CountDown(std::min(begun_.Left(all), whole), show, {this, seek});
}

// The card was read; a seeker gets the bat, and waits.
void DMMGameMain::OnGetIdentity(const Shared<IdentityData>& card) {
    if (card->identity == DMMGame::Seeker && mplayer())
        mplayer()->ReadyBehavior();
}

void DMMGameMain::Active(bool hiders) {
    auto user = gamemodel->getmainplayerdata();
    // Active(true) passes over a seeker, and Active(false) a hider. Without a card neither side
    // begins.
    if (!user || !user->indentitycard || (user->Identity == DMMGame::Hider) != hiders)
        return;
    mstatemanager->ChangeState(GameState::Playing);
    StartControl();
}

void DMMGameMain::StartControl() {
    // Harmless to call again: a controller that is already here stays.
    if (playercontroller || !mplayer())
        return;
    // The usual control stays off while the game's own controller moves the avatar; GameOver gives
    // it back.
    PlayerController::GetInstance()->IsContorl = false;
    mplayer()->ReadyBehavior();
    playercontroller = ThisNode().Add<DMMGame::DMMPlayerController>();
    playercontroller->GetPlayer(mplayer());
    playercontroller->Init();
}
void DMMGameMain::EndControl() {
    // The member is emptied before Clear runs, so a call that comes back here finds no controller
    // to clear twice.
    if (auto control = std::exchange(playercontroller, {}))
        control->Clear();
    if (auto player = mplayer())
        player->EndBehavior();
    auto avatar = OwnPlayer();
    // Found calls this for a user who is caught and EndGame calls it again, so the disguise is
    // taken off just when there is one.
    if (avatar && avatar->CurShapeShift())
        avatar->PlayerShapeShift(false, "");
}

void DMMGameMain::EndGame() {
    // Together with the lines below, this takes back what BeginGame and GmmeGetIdentity have
    // changed for the round, apart from the door and the usual control.
    EndControl();
    GameExit::GetInstance()->End();
    VoiceUISet::PersonHintStatus(true);
    ShowOnlyPlayers(false);
}

// -- Hiding and seeking --------------------------------------------------------------------------------------------------

void DMMGameMain::PlayerShapeShift() {
    // Merely asks. The avatar changes in PlayerShapeShiftResult, when the server has answered.
    DMMSocketMain::DMMSend(Opcode::DMMHideRequest, Protos::DMMHideRequest());
}

void DMMGameMain::PlayerShapeShiftResult() {
    if (auto avatar = playercontroller ? OwnPlayer() : nullptr) // none: it is over for the user
        avatar->PlayerShapeShift(true, "");
}

void DMMGameMain::AIHideResult(const std::string& userId) {
    if (auto user = gamemodel->useriddic.getDataByKey(userId))
        user->isHide = true;
}

// Picks the nearest player within the sector before the user, leaving out those already found and
// those without an avatar. With two in the sector at 1.2 and 0.8, the one at 0.8 is named.
void DMMGameMain::PlayerAttack() {
    constexpr float Angle = 35, Reach = 1.5f, Around = 0.5f;
    auto own = OwnPlayer();
    if (!own)
        return;
    Protos::DMMAtkRequest request;
    float least = 10000;
    for (const auto& userId : gamemodel->useriddic.m_base_key()) {
        auto ai = AiController::GetInstance()->GetAi(userId);
        if (!ai || gamemodel->useriddic[userId]->KilledBy.IsSet())
            continue;
        Vector3 place = ai->ThisNode().Position();
        float distance = (place - own->ThisNode().Position()).Length();
        if (distance < least && UtilTool::CheckSector(place, own, Angle, Reach, Around)) {
            least = distance;
            request.Defender = userId;
        }
    }
    // A miss is sent as well, with no defender and a damage of 0. Nobody is marked as found here;
    // that waits for OnStrike.
    request.Hit = request.Death = !request.Defender.empty();
    request.Damage = request.Hit ? 100 : 0;
    DMMSocketMain::DMMSend(Opcode::DMMAtkRequest, request);
}

void DMMGameMain::OnStrike(const Protos::DMMAtkResponse& response) {
    if (MoxMessages::IsGranted(response) && response.Hit)
        Found(response.Defender, OwnId());
}

void DMMGameMain::Struck(const std::string& userId) {
    // Result needs this: once a seeker is known, it can take the players without a role for
    // hiders.
    if (auto seeker = gamemodel->useriddic.getDataByKey(userId))
        seeker->Identity = DMMGame::Seeker;
}

// Their own phone says so, too, unless it sleeps.
static void EndDisguise(const std::string& userId) {
    auto ai = AiController::GetInstance()->GetAi(userId);
    if (ai && ai->CurShapeShift())
        ai->PlayerShapeShift(false, "");
}

// Used for the user's own strikes as well as for finds made up for in ComeBack. Each step copes
// with a missing avatar, entry or player, as these may come and go separately.
void DMMGameMain::Found(const std::string& userId, const std::string& by) {
    EndDisguise(userId);
    if (auto user = gamemodel->useriddic.getDataByKey(userId))
        user->KilledBy = by;
    if (auto player = playermanager->Find(userId))
        player->playing = false;
    VoiceUISet::PersonHintStatus(userId, true);
    HEventMain::Send(EventType::PlayerOutStage, 0, userId);
    if (userId == OwnId())
        EndControl(); // they are themselves again, and watch
}

void DMMGameMain::OnWatch(const Ref<Mox_HL::GamePlayer>& player) {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    // The player may have no avatar to follow; the camera then stays where it was.
    if (!player || !player->playergobj() || !rig)
        return;
    rig->SetCharactor(player->playergobj(), 0);
    rig->StartBehind();
}

// As this client knows it. Who seeks shows with their first strike.
Protos::DMMGameFinishPush DMMGameMain::Result() const {
    Protos::DMMGameFinishPush result;
    const auto& users = gamemodel->useriddic.m_base_TValue();
    const bool isSeekerKnown = std::ranges::any_of(
        users, [](const auto& user) { return user->Identity == DMMGame::Seeker; });
    // The seekers win unless somebody other than a seeker is still unfound. With one seeker and
    // two hiders, one find leaves the win to the hiders, and two give it to the seeker.
    result.Winner = DMMGame::Seeker;
    for (const auto& user : users) {
        auto& one = result.Users.emplace_back();
        one.UserId = user->UserId;
        one.Sit = user->Sit;
        one.Status = user->KilledBy.IsSet();
        // As long as no seeker is known, a missing role stays 0 instead of being guessed.
        one.Identity =
            user->Identity == 0 && isSeekerKnown ? unsigned(DMMGame::Hider) : user->Identity;
        if (one.Identity != DMMGame::Seeker && one.Status == 0)
            result.Winner = DMMGame::Hider;
    }
    return result;
}

void DMMGameMain::GameOver(const Protos::DMMGameFinishPush& push) {
    // Has to be worked out before the loop below takes the seats away, since Result reads them
    // from the model.
    finish =
        push.Users.empty() ? Result() : push; // the server needn't say more than that it is over
    // Ends a waiting ICatchUp or IAddRobot, which would otherwise act on a round that is over.
    StopAllRoutines();
    wait_.Close();
    EndGame();
    isready_ = false;
    // The user may have been watching somebody else, so the camera goes back to their own avatar.
    if (auto avatar = OwnPlayer())
        CameraController::GetInstance()->SetCharactor(&avatar->ThisNode());
    PlayerController::GetInstance()->IsContorl = true;
    for (const auto& userId : gamemodel->useriddic.m_base_key()) {
        EndDisguise(userId);
        gamemodel->SetUser(userId, 0, false); // all get ready anew
        if (userId != OwnId())
            playermanager->RemovePlayer(userId);
    }
    // The state changes after finish is filled and the seats are given up, so whatever shows the
    // end finds both in place.
    mstatemanager->ChangeState(GameState::Over);
    Mox_HL::MoxGameRobotService::GetInstance()->Clear();
    LeaveQuestion::GameIsOver();
}
