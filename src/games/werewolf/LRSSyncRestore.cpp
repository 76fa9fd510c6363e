/*
 * Brings the client's table in line with the server's snapshot. RoomJoinOk lets a snapshot through
 * to ComeIn, which first notes what the client knew, then seats the people, sets up a running game
 * (GoOn) or a waiting one (Gather), restores day or night, hands over the events and at last
 * reopens what the user still has to do. The steps share their state through LRSDataCtr and depend
 * on their order: the later ones read seats and cards that Seat and Know have written, and the
 * notes must be taken before these overwrite them.
 */
#include "core/events/MessageTypes.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSOperationCtr.h"
#include "games/werewolf/LRSResetCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSTalkCtr.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSView.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/werewolf.pb.h"
#include "room/PlayerSync.h"
#include "scene/LightSceneController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

using M = LRSmessages;
using enum eLRSEvent;

static constexpr auto Mark = SelectGouGouType::duihao;

// -- When ------------------------------------------------------------------------------------------------------------

void LRSSync::Register() {
    RoomService::Register([]() -> Ref<RoomService> { return Instance(); });
}

void LRSSync::Enter(const Shared<RoomData>& room, bool isBack) {
    if (isBack) // back at the same table there are no others to wait for
        LightSceneController::GetInstance()->ComeNewScene(room, true);
    else
        SendMessage(GameCustomEvent::LRSmatching, room);
}

// Also false while there is no controller, so callers may use it as their guard before they touch
// the table.
bool LRSSync::IsPlaying(MSceneType type) const {
    auto controller = LRSController::GetInstance();
    return type == MSceneType::LRS12 && controller && controller->isin;
}

bool LRSSync::IsUnderWay() const {
    return IsPlaying(MSceneType::LRS12) && LRSEventCtr::Instance()->HasBegun();
}

void LRSSync::RestoreFailed(MSceneType type) {
    if (IsPlaying(type))
        LRSResetCtr::Instance()->BackHome(true);
}

// The reconnect flag isn't used: ComeIn finds out by itself what is new, by comparing the snapshot
// with what the client still knows.
void LRSSync::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool) {
    if (IsPlaying(MSceneType(roomInfo->RoomType)) && roomInfo->WereWolf)
        ComeIn(roomInfo);
}

static bool KnowsOwnCard() {
    auto user = LRSDataCtr::Instance()->selfUser;
    return user && user->identity != eLRSIdentity::Random;
}

// Shows it again to who was away: the server says it only once.
static void TellOwnCard() {
    // Shown only while EventStart is still the current event; once the game has moved on, the card
    // isn't announced any more.
    auto event = LRSEventCtr::Instance()->curLrsEvent;
    auto view = LRSController::View();
    if (view && KnowsOwnCard() && event && event->topic == EventStart)
        view->tipshowplane->ShowIdentity(LRSDataCtr::Instance()->selfUser);
}

// Keeps what only this client has seen, such as a ghost that has walked away from its body.
void LRSSync::ComeIn(const Shared<Protos::RoomInfo>& roomInfo) {
    const Game& game = *roomInfo->WereWolf;
    // The seat of a request still unanswered, read before StopWaiting ends the waiting. A pending
    // request for seat 5 gives 5; a pending one to get up, or none, gives 0.
    const int asked = ishowloading() && ready ? sit : 0;
    StopWaiting(); // the answer would have come by the lost link
    auto events = LRSEventCtr::Instance();
    auto controller = LRSController::GetInstance();
    // What is left of another game is cleared before the notes below are taken, so that its dead
    // and its cards don't count as known in this one. The toast is for a user who has no result
    // view open.
    if (events->IsOtherGame(game.Events)) {
        if (!controller->resultView)
            Toast("游戏已经结束");
        controller->OnCloseView();
        Watcher::Dispatch(M::LRSRESETDATA, false);
        LRSVoiceCtr::Instance()->ShieldVoice(false);
    }
    auto seats = LRSDataCtr::Instance();
    // A seat the client knew of goes before one that was merely asked for. This, `knewCard` and
    // `outBefore` have to be read before Seat, which replaces seats, cards and states.
    const int satBefore = seats->selfUser ? seats->selfUser->sit : asked;
    const bool knewCard = KnowsOwnCard();
    Map<std::string, bool> outBefore;
    for (const auto& [id, user] : seats->userDic)
        outBefore[id] = !user->IsAtTable();

    controller->ComeOk();
    LRSCfg::SetDataByLRS(game.Setting);
    if (!game.Events.empty())
        events->DealCurEvent(game.Events.back());
    Seat(game);
    // Null if the user had no seat before; GoOn then gets false.
    const bool* wasOut = outBefore.Get(OwnId());
    if (game.Status != 0)
        GoOn(game, wasOut && *wasOut);
    else
        Gather(game, satBefore);
    // Plays the death of those who went out unseen. Somebody noted as out before is passed over,
    // so a ghost isn't sent back to its body. On a first entry nothing is noted, so it plays for
    // everybody who is out, except an exiled fool, who is still at the table.
    for (const auto& [id, user] : seats->userDic) {
        const bool* known = outBefore.Get(id);
        if (!user->IsAtTable() && !(known && *known))
            LRS3DEffectCtr::Instance()->PlayDead(id, true);
    }
    if (!game.Events.empty()) {
        // SetDay asks whether the newest step is known already, so it runs before the whole list
        // is handed over.
        SetDay(game);
        events->ReconnectEventPush(game.Events);
    }
    if (!knewCard)
        TellOwnCard();
    // Last, because the panels it opens work with the seats, cards and potions restored above.
    Ask(game);
}

// -- Who sits there --------------------------------------------------------------------------------------------------

void LRSSync::Seat(const Game& game) {
    auto seats = LRSDataCtr::Instance();
    // Walks over a copy, as Leave takes people out of userDic. Somebody who has changed places
    // counts as gone as well: from seat 3 to seat 5, they first leave 3, and Know then seats them
    // at 5.
    for (const auto& [id, user] : Map(seats->userDic)) {
        auto stays = [&](const Protos::WUser& one) {
            return one.UserId == user->userid && int(one.Sit) == user->sit;
        };
        if (std::ranges::none_of(game.Users, stays))
            Leave(user->userid);
    }
    for (const auto& user : game.Users)
        Know(user);
    // Waits until the loop above has seated everybody, since a verified person may come later in
    // the list than the user. SeatOf gives 0 for who has no seat, and that verdict isn't shown.
    if (seats->selfUser)
        for (const auto& [target, isgood] : seats->selfUser->Verified)
            if (int seat = seats->SeatOf(target))
                Watcher::Dispatch(M::LRSyuyanjiaresult, isgood, seat);
}

// Both "" and "0" say that the potion is still there.
static bool IsUsed(const std::string& potion) { return !potion.empty() && potion != "0"; }

// Takes over one person's entry. Seat, card and state are set for everybody; potions, verdicts and
// the hunter's prey just for the user.
void LRSSync::Know(const Protos::WUser& info) {
    auto seats = LRSDataCtr::Instance();
    auto user = seats->SetData(info.UserId, int(info.Sit));
    Watcher::Dispatch(M::LRSreadyok, user, true);
    seats->SetIdentity(info.UserId, info.Identity); // 0 also takes the badge from who has lost it
    if (info.Identity != 0 && user->identity != eLRSIdentity::Random)
        Watcher::Dispatch(M::LRSsetIdentity, user);
    Watcher::Dispatch(M::LRSshowjingzhangidentityicon, user->sit, user->ispolice);
    seats->SetKilled(info.UserId, LRSKilled(info.Killed));
    seats->SetStatus(info.UserId, info.Status == 1);
    Watcher::Dispatch(M::LRSwolfkilltip, false, -1);
    seats->SetOffline(info.UserId, int(info.Offline));
    // IsAtTable reads the card, the way of dying and the state, so all three must be set by now.
    // Otherwise a fool exiled by vote would be covered as out.
    if (!user->IsAtTable())
        Watcher::Dispatch(M::LRSshowdeadtip, true, user->sit, int(LRSSeatCover::Out));
    if (!user->isself)
        return;
    if (IsUsed(info.Poison))
        seats->UseredPosion();
    if (IsUsed(info.Revival))
        seats->UseredRevival();
    for (const auto& [target, isgood] : info.Verified)
        seats->Verifed(target, isgood);
    if (!info.Hunted.empty())
        seats->SetHunted(info.Hunted);
}

// -- What they are at ------------------------------------------------------------------------------------------------

void LRSSync::GoOn(const Game& game, bool isGhost) {
    // Takes away what belongs to the time before the start, the ready marks and seat buttons, and
    // puts the user on the chair. Without a seat the user has no chair to take.
    if (auto view = LRSController::View())
        view->topView->ShowBegun();
    Watcher::Dispatch(M::LRScloseallReadygou, false, -1, Mark);
    Watcher::Dispatch(M::LRSshowuireadybtn, false, -1, false);
    PlayerSync::Instance()->StopPush();
    if (auto user = LRSDataCtr::Instance()->selfUser)
        LRSChairCtr::Instance()->ReadyOk(user->sit);
    SendMessage(GameCustomEvent::LRSGameStartDoSomething); // from now on they stay there
    // Taken from what the client knew before the snapshot: who was out already may go on walking,
    // but who died while away gets no handle here.
    Watcher::Dispatch(M::LRSShowmovehandle, isGhost);
    Watcher::Dispatch(M::LRSdayvalue, int(game.Round));
    // Closed until the newest event says who may talk and hear.
    LRSVoiceCtr::Instance()->OpenVoice(false);
    LRSVoiceCtr::Instance()->ShieldVoice(false);
}

void LRSSync::Gather(const Game& game, int satBefore) {
    auto chairs = LRSChairCtr::Instance();
    auto user = LRSDataCtr::Instance()->selfUser;
    Watcher::Dispatch(M::LRSShowmovehandle, true);
    // The buttons are offered only to a user without a seat; the loop below then hides those of
    // the taken seats.
    Watcher::Dispatch(M::LRSshowuireadybtn, !user, -1, true);
    if (user)
        chairs->ReadyOk(user->sit);
    else if (satBefore != 0)
        chairs->LevelOk();
    // Wipes the old marks first, so that people who left meanwhile lose theirs; the loop sets them
    // again for those in the snapshot.
    Watcher::Dispatch(M::LRScloseallReadygou, false, -1, Mark);
    for (const auto& one : game.Users) {
        if (!user)
            Watcher::Dispatch(M::LRSshowuireadybtn, false, int(one.Sit), false);
        Watcher::Dispatch(M::LRScloseallReadygou, true, int(one.Sit), Mark);
    }
    TellSeats();
    // Nothing is asked for if the user has a seat, or if the last wish was to get up. Suppose the
    // user sat on 4 and the snapshot no longer has them: chair 4 is looked up, and if it has no
    // body, it is requested again. That works because ComeIn has ended the old waiting;
    // PrepareRequest would return at once otherwise.
    auto lost = user || !Instance()->ready ? nullptr : chairs->GetChairById(satBefore);
    // The lost link has cost the seat, but nobody else has taken it.
    if (lost && !lost->ishavebody())
        Instance()->PrepareRequest(satBefore, true);
}

// The newest step that tells whether it is night; none before the first night.
static const Protos::WEvent* StepOfNight(const std::vector<Protos::WEvent>& events) {
    // Searches from the end, so later talks and votes are skipped: daylight, vote, talk gives
    // daylight. The range relies on the wolves' and gods' four events standing side by side in
    // eLRSEvent. The result points into `events` and is valid only as long as that list.
    auto step = std::find_if(events.rbegin(), events.rend(), [](const Protos::WEvent& event) {
        auto topic = eLRSEvent(event.Topic);
        return topic == EventNight || topic == EventDayLight ||
               (topic >= EventWolfStart && topic <= EventGodDone);
    });
    return step == events.rend() ? nullptr : &*step;
}

// Whom the wolves have taken; "" if the user may not know.
static std::string PreyOf(const std::vector<Protos::WEvent>& events) {
    // Stops at the newest EventWolfDone, even if it names nobody, so that the prey of an earlier
    // night isn't taken for this one's.
    for (auto event = events.rbegin(); event != events.rend(); ++event)
        if (eLRSEvent(event->Topic) == EventWolfDone)
            return event->Targets.empty() ? "" : std::string(event->Targets.front());
    return "";
}

// Tells whether the user's eyes are open in a step: the wolves' while they hunt, nobody's once
// they are done, then the witch's and the seer's.
static bool IsAwake(eLRSEvent step) {
    auto seats = LRSDataCtr::Instance();
    switch (step) {
    case EventWolfStart: return seats->IsSelf(eLRSIdentity::Wolf);
    case EventWolfDone: return false;
    case EventGodStart:
    case EventGodDone:
        return seats->IsSelf(eLRSIdentity::Witch_nvwu) ||
               seats->IsSelf(eLRSIdentity::Prophet_yuyanjia);
    default: return true; // night has only just fallen: nobody sleeps yet
    }
}

void LRSSync::SetDay(const Game& game) {
    const auto* newest = StepOfNight(game.Events);
    if (!newest)
        return;
    const auto step = eLRSEvent(newest->Topic);
    auto staging = LRS3DEffectCtr::Instance();
    // StepOfNight returns daylight or a step of the night, so whatever isn't daylight is night.
    bool isNight = step != EventDayLight;
    if (auto view = LRSController::View())
        view->topView->ChangeDay(isNight);
    // The view of a new day was missed, too.
    if (isNight || !LRSEventCtr::Instance()->Knows(*newest))
        staging->ToSelfMoveView(true);
    staging->SetAwake(IsAwake(step));
    auto user = LRSDataCtr::Instance()->selfUser;
    // The prey is shown just to a witch who still has the antidote: Revival is 1 until it is used
    // up. Know has already taken that from the snapshot.
    if (step == EventGodStart && user && user->identity == eLRSIdentity::Witch_nvwu &&
        user->Revival == 1)
        staging->ShowPrey(PreyOf(game.Events));
}

// What waits for the user, with the time that is left.
void LRSSync::Ask(const Game& game) {
    // A time of 0 means that nothing is waiting. The three checks are independent, so more than
    // one may be reopened.
    if (game.UserOperation && game.UserOperation->T != 0) {
        Log::Info(Format("有待执行的操作:{0}", game.UserOperation->T));
        LRSOperationCtr::Instance()->UserOperationPush(*game.UserOperation);
    }
    if (game.Vote && game.Vote->T != 0) {
        Log::Info(Format("有待投票的操作:{0}", game.Vote->T));
        // GoOn and not StartVote, as the user's vote may have counted before the link was lost.
        LRSVoteCtr::Instance()->GoOn(*game.Vote);
    }
    if (game.Talk && game.Talk->T != 0) {
        Log::Info(Format("有待执行 说话:{0}", game.Talk->T));
        LRSTalkCtr::Instance()->StartTalkPush(*game.Talk);
    }
}
