/*
 * Rebuilds a whole game from the room's snapshot when the user enters the ship or gets the link
 * back. RoomJoinOk passes the snapshot to ComeIn, which drops the old state, takes over the
 * settings, applies the users through Know and then chooses: Gather when no game runs, GoOn when
 * one is under way. Users come before the phase, because later steps look at selfUser.
 */
#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKKillCtr.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKResetCtr.h"
#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "games/spacewolf/meeting/SKVoteCtr.h"
#include "games/spacewolf/tasks/SKDialogCtr.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/werewolf/LRSCfg.h"
#include "proto/room.pb.h"
#include "proto/spacewolf.pb.h"
#include "room/GameExit.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

using M = SKmessages;

// -- When -------------------------------------------------------------------------------------------------------------

void SKSync::Register() {
    // Hands over a way to get the instance, not the instance itself, so it is looked up when rooms
    // ask for it.
    RoomService::Register([]() -> Ref<RoomService> { return Instance(); });
}

bool SKSync::IsPlaying(MSceneType type) const {
    auto controller = SKController::GetInstance();
    return type == MSceneType::TAIKONGSHA && controller && controller->isin;
}

// Being on the ship is not enough: without a current event people are still gathering.
bool SKSync::IsUnderWay() const {
    return IsPlaying(MSceneType::TAIKONGSHA) && SKEventCtr::Instance()->curskevent;
}

// Does nothing for another type of room, or when the user is not on the ship.
void SKSync::RestoreFailed(MSceneType type) {
    if (IsPlaying(type))
        SKResetCtr::Instance()->BackHome(true);
}

// Entering and coming back take the same path, so the flag is not read. The controller's isin must
// already be set, or the snapshot is dropped.
void SKSync::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool) {
    if (IsPlaying(MSceneType(roomInfo->RoomType)))
        ComeIn(roomInfo);
}

// Forgets the game first, as the snapshot has all of it, but not who lies where: only this client has seen that.
void SKSync::ComeIn(const Shared<Protos::RoomInfo>& roomInfo) {
    const Protos::SpaceWolfInfo& game = roomInfo->SpaceWolf.Make();
    auto controller = SKController::GetInstance();
    controller->OnCloseView();
    // This and wasReady must be taken from the old state, before Forget drops it.
    const bool isOther = SKEventCtr::Instance()->IsOtherGame(game.Events);
    // An unanswered request counts like a seat: if the link broke between the tap and the answer,
    // selfUser is null but the answer is awaited, and the seat is asked for again below.
    const bool wasReady =
        ready && (SKUserCtr::Instance()->selfUser || answer_.IsAwaited()) && !IsUnderWay();
    if (isOther && !controller->resultView)
        Toast("游戏已经结束");
    // Both reasons turn into false as a bool, so whoever only asks whether the user leaves treats
    // neither as leaving.
    SKResetCtr::Forget({isOther ? SKReset::NextGame : SKReset::LostLink});
    controller->ComeOk();
    LRSCfg::SetDataBySK(game.Setting);
    for (const auto& user : game.Users)
        Know(user);
    // Status 0 means that no game runs. Any other value goes on with it, and GoOn splits once more
    // at 2.
    game.Status == 0 ? Gather() : GoOn(game);
    // Before a game a lost link costs the seat: asks for another.
    if (wasReady && !SKUserCtr::Instance()->selfUser)
        SKReadyGameCtr::Instance()->ReadyClick(true);
}

void SKSync::Know(const Protos::SUser& info) {
    auto seats = SKUserCtr::Instance();
    auto user = seats->SetData(info.UserId, int(info.Sit));
    Watcher::Dispatch(M::SKuserinfo, user, true);
    Watcher::Dispatch(M::SKshowreadyinfo, true, user);
    // The list is replaced, not added to: otherwise two tasks would be four after a second
    // snapshot.
    user->Task.clear();
    for (const auto& task : info.Task)
        user->Task.push_back(Create<Protos::STask>(task));
    user->AlarmCount = int(info.AlarmCount);
    seats->SetTimeDown(info.UserId, int(info.TimeDown));
    seats->SetKilled(info.UserId, int(info.Killed));
    seats->SetDeadRound(info.UserId, info.DeadRound);
    seats->SetIdentity(info.UserId, int(info.Identity));
    Watcher::Dispatch(M::SKsetIdentity, user);
    // Only 1 counts as dead; any other status of the server is stored as 0.
    seats->SetStatus(info.UserId, info.Status == 1);
    if (user->IsDead())
        Watcher::Dispatch(M::SKshowDeadOrOffine, true, user, int(SKSeatCover::Dead));
    // Comes after SetStatus, because SetOffline asks IsDead before it touches the cover: the other
    // way round, a dead player could get the offline one.
    seats->SetOffline(info.UserId, int(info.Offline));
}

// Back to the seats, also if the last game has ended while there was no link.
void SKSync::Gather() {
    GameExit::GetInstance()->End();
    TellSeats();
    // These four lines are undone one by one at the start of GoOn.
    Watcher::Dispatch(M::SKshowreadyplane, true);
    Watcher::Dispatch(M::SKshowinput, true);
    Watcher::Dispatch(M::SKshowmovehandle, true);
    SKElementMag::GetInstance()->OpenSkDoor(true);
}

// Shows it again to who was away: the server says it only once.
static void TellIdentity() {
    // An onlooker has no selfUser and is shown nothing. Once another event has followed
    // EventStart, the moment is over.
    auto user = SKUserCtr::Instance()->selfUser;
    auto event = SKEventCtr::Instance()->curskevent;
    if (user && event && event->topic == eSKEvent::EventStart)
        SKStatusCtr::Instance()->SetStatus(eSKGameStatus::GameStatusIdentity, {.users = {user}});
}

void SKSync::GoOn(const Protos::SpaceWolfInfo& game) {
    Watcher::Dispatch(M::SKshowreadyplane, false);
    Watcher::Dispatch(M::SKshowinput, false);
    Watcher::Dispatch(M::SKshowmovehandle, false); // until a round is on
    SendMessage(GameCustomEvent::LRSGameStartDoSomething);
    SKElementMag::GetInstance()->OpenSkDoor(false);
    SKKillCtr::Instance()->InitBaoGaoChair();
    SKBaderCtr::Instance()->InitBader();
    SKTaskCtr::Instance()->SKTaskReconnect(int(game.TaskFinishNum));
    // Runs before TellIdentity, which reads the current event.
    SKEventCtr::Instance()->ReconnectionEvent(game.Events);
    // A T of 0 means that nobody talks, even if the message is there. The vote below follows the
    // same rule.
    if (game.Talk && game.Talk->T != 0)
        SKTalkCtr::Instance()->StartTalk(*game.Talk);
    if (game.Vote && game.Vote->T != 0)
        SKVoteCtr::Instance()->SVoteStartPush(*game.Vote);
    constexpr unsigned Told = 2; // the story has begun
    if (game.Status < Told)
        return TellIdentity();
    // A stage that is still open takes over here, so the girl is neither created nor reminded on
    // this way.
    if (game.Stage && game.Stage->StageId != 0) // some servers send an empty one
        return SKDialogCtr::Instance()->UnFinishDia(*game.Stage);
    SKTaskCtr::Instance()->CreateNpcGirl();
    SKTaskCtr::Instance()->RemindGirl(); // the answer to what was handed in may be lost
}
