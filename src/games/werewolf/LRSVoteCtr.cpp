/*
 * Leads the votes on who stands for sheriff, who becomes it, whom the wolves kill and who is
 * exiled. StartVote or GoOn takes a vote in, Open shows its panel, the user's choice goes out
 * through Vote, and VoteResponse confirms it or opens the panel again. The wolves' result comes by
 * WolfVoteRequestPush, the village's with an event to VoteRequestPush. `VoteID` is the open vote,
 * or -1, and `voted_` the one in which the user's vote has counted; answers and results are
 * compared with them, since they may arrive late.
 */
#include "games/werewolf/LRSVoteCtr.h"

#include "games/table/LRSVoiceCtr.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/LRSChoice.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSView.h"
#include "net/Begun.h"
#include "net/http/ErrorCallback.h"
#include "proto/result.pb.h"
#include "proto/werewolf.pb.h"

DESCRIBE(LRSVoteCtr, CSingletion<LRSVoteCtr>)

using M = LRSmessages;
using enum SelectGouGouType;
constexpr auto Police = OperaResultPlaneType::police, Wolf = OperaResultPlaneType::wolf;

LRSVoteCtr::LRSVoteCtr() { Watcher::On(M::LRSRESETDATA, {this, &LRSVoteCtr::Reset}); }

void LRSVoteCtr::Reset(bool) {
    countdown_.Close();
    // A pending step of the wolves must not show its result after the reset.
    wolves_.Close();
    VoteID = voted_ = -1;
    wolfkilluserid.clear();
    PlayerChoice::Instance()->End();
}

static void Play(const char* cue) { LRSAudioCtr::GetInstance()->PlayAudio(cue, LRSAudioCtr::Fire); }
static int SeatOf(const std::string& userid) { return LRSDataCtr::Instance()->SeatOf(userid); }
static bool IsLivingWolf() {
    auto self = LRSDataCtr::Instance()->selfUser;
    // False without a seat, and for a wolf who is out: both are treated like the sleeping village.
    return self && self->IsLivingWolf();
}

// -- A vote begins -------------------------------------------------------------------------------------------------

void LRSVoteCtr::StartVote(const Protos::VoteStartPush& push) {
    Log::Info(Format("开始投票推送:{0} VoteId:{1} 时间:{2}秒", push.Topic, push.VoteId, push.T));
    // The wolves' choices are kept if the same vote is opened again and dropped for a new one:
    // with 7 open, a push for 7 keeps them, one for 8 clears them.
    if (std::exchange(VoteID, int(push.VoteId)) != int(push.VoteId))
        prey_.clear();
    curvotetopic = push.Topic;
    targets = {push.Targets.begin(), push.Targets.end()};
    // Nobody is offered themselves for exile; the other votes keep their targets as sent.
    if (curvotetopic == eLRSVote::VOTE_EXILE)
        std::erase(targets, OwnId());
    Open(int(push.T));
}

// Whose vote counts already isn't asked again, except wolves: they see what the others choose, and may change their
// minds.
void LRSVoteCtr::GoOn(const Protos::VoteStartPush& push) {
    if (int(push.VoteId) != voted_ || push.Topic == eLRSVote::VOTE_WOLF)
        return StartVote(push);
    // Here `voted_` equals the push's number, so the vote is open again without its panel. Instead
    // comes the waiting time, or the mark on the earlier choice, which `choice_` still holds.
    VoteID = voted_;
    curvotetopic = push.Topic;
    if (curvotetopic == eLRSVote::VOTE_POLICE_APPLY)
        countdown_.Wait(int(push.T), LRSTipShowText::WaitOtherOpera);
    else
        LRSChoice::Mark(choice_, duihao);
}

void LRSVoteCtr::Open(int seconds) {
    ClosePanels(); // after a lost link the same vote may still be open
    auto choice = PlayerChoice::Instance();
    // Standing for sheriff is a yes or no from the panel, so no choice among people begins; the
    // answer comes by ApplyPoliceRequest. The other three hand their targets and a callback to
    // PlayerChoice.
    if (curvotetopic == eLRSVote::VOTE_POLICE_APPLY) {
        if (auto view = LRSController::View())
            view->operaPlane->ApplyPolice();
        countdown_.Start(seconds, &LRSOperaplane::PoliceTime);
    } else if (curvotetopic == eLRSVote::VOTE_POLICE) {
        countdown_.Start(seconds, &LRSOperaplane::JZVoteTime);
        choice->Begin({targets, {this, &LRSVoteCtr::JZVote}, VoteID, "选择{0}", true});
    } else if (curvotetopic == eLRSVote::VOTE_WOLF) {
        countdown_.Start(seconds, &LRSOperaplane::WolfKillOpera);
        choice->Begin({targets, {this, &LRSVoteCtr::KillUser}, VoteID, "淘汰{0}"});
        ShowPrey();
    } else if (curvotetopic == eLRSVote::VOTE_EXILE) {
        countdown_.Start(seconds, &LRSOperaplane::FangZhuTime);
        choice->Begin({targets, {this, &LRSVoteCtr::FangZhuVote}, VoteID});
    }
}

// Those named in the event get their own countdown from Open. For the rest the time counts from
// the event's creation, so a step of 30 seconds that began 10 seconds ago leaves 20.
void LRSVoteCtr::WaitUnlessVoter(const LRSEvent& event, int seconds, LRSTipShowText what) {
    if (!event.users.Contains(OwnId()))
        countdown_.Wait(Begun::At(event.createtime).Left(seconds), what);
}

void LRSVoteCtr::JZVoteStartEventPush(const Shared<LRSEvent>& event) {
    Play(LRSAudioName::vote_begin);
    WaitUnlessVoter(*event, LRSCfg::DurationPoliceVote, LRSTipShowText::WaitOtherOpera);
}

void LRSVoteCtr::EventExileStart(const Shared<LRSEvent>& event) {
    Play(LRSAudioName::vote_begin);
    WaitUnlessVoter(*event, LRSCfg::DurationExile, LRSTipShowText::FangZhuVote);
}

void LRSVoteCtr::WolfKillStartEvent(const Shared<LRSEvent>&) {
    // WolfKillDoneEvent undoes either branch: it lifts the shield for the others, and for a living
    // wolf closes the microphone and stops the sound.
    if (!IsLivingWolf())
        return LRSVoiceCtr::Instance()->ShieldVoice(true); // all but the wolves are asleep
    LRSVoiceCtr::Instance()->OpenVoice(true);
    Play(LRSAudioName::wolf_kill);
    Play(LRSAudioName::wolf_bkg);
}

// -- The user's own vote -------------------------------------------------------------------------------------------

void LRSVoteCtr::Vote(const std::string& userid) {
    // Kept because VoteResponse, GoOn and ShowPrey need the choice later, and the answer is
    // matched by the vote's number alone.
    choice_ = userid;
    LRSSync::Instance()->VoteRequest(VoteID, userid);
}

void LRSVoteCtr::VoteForNobody() {
    Vote("");
    PlayerChoice::Instance()->End();
}

void LRSVoteCtr::ApplyPoliceRequest(bool isgive) {
    // A candidate votes for themselves; "" means that the user doesn't stand.
    Vote(isgive ? "" : OwnId());
    // The time left is read before the new wait replaces the countdown, so the wait ends when the
    // vote would have.
    countdown_.Wait(countdown_.Left(), LRSTipShowText::WaitOtherOpera);
}

void LRSVoteCtr::JZVote(const std::string& userid) {
    Vote(userid);
    countdown_.Close();
    Watcher::Dispatch(M::LRSclosejzvoteplane);
    PlayerChoice::Instance()->End();
    LRSChoice::Mark(userid, duihao);
}

void LRSVoteCtr::FangZhuVote(const std::string& userid) {
    Vote(userid);
    countdown_.Close();
    Watcher::Dispatch(M::LRSclosefangzhuvoteplane);
    PlayerChoice::Instance()->End();
    LRSChoice::Mark(userid, duihao);
}

static void ShowClaws(const std::string& userid) {
    LRSChoice::Mark(userid, langren);
    LRS3DEffectCtr::Instance()->PlayWolf(userid);
}

// Unlike the sheriff's vote and the exile, this leaves the countdown running: the hunt goes on
// until WolfVoteRequestPush brings the result.
void LRSVoteCtr::KillUser(const std::string& userid) {
    if (auto view = LRSController::View())
        view->operaPlane->HideWolfGiveBtn();
    PlayerChoice::Instance()->End();
    Vote(userid);
    ShowClaws(userid);
    LRS3DEffectCtr::Instance()->PlayWolfAni(userid);
}

// A refused vote doesn't count, and the user may choose again while there is time.
void LRSVoteCtr::VoteResponse(const Protos::VoteResponse& response) {
    // An answer without a Result counts as accepted, like code 0. The hand is shown only if that
    // vote is still the open one and the user did stand.
    if (!response.Result || response.Result->Code == 0) {
        voted_ = int(response.VoteId);
        if (voted_ == VoteID && curvotetopic == eLRSVote::VOTE_POLICE_APPLY && !choice_.empty())
            Watcher::Dispatch(M::LRSjingzhanghandtip, SeatOf(choice_));
        return;
    }
    // If an earlier choice in this vote had counted, it is forgotten, so that GoOn asks again
    // after a lost link.
    if (voted_ == int(response.VoteId))
        voted_ = -1;
    int seconds = countdown_.Left();
    // Opens the panel again only for the vote that is still open and has time left. If 7 is
    // refused while 8 is open, the user just sees the error.
    if (int(response.VoteId) == VoteID && seconds != 0) {
        LRSChoice::ClearMarks();
        Open(seconds);
    }
    ErrorCallback::Error(*response.Result); // last, as the opened panel makes room for it
}

// -- The others' ---------------------------------------------------------------------------------------------------

void LRSVoteCtr::VotePush(const Protos::VotePush& push) {
    // Drops choices for another vote, also those that come after the end, when VoteID is -1.
    if (int(push.VoteId) != VoteID)
        return Log::Info("xxxxxxxxxxxxxxxx投票ID不一样xxxxxxxxxxxxxxxxxxxxxx");
    if (push.Target.empty())
        return;
    if (push.Topic == eLRSVote::VOTE_POLICE_APPLY) {
        Watcher::Dispatch(M::LRSjingzhanghandtip, SeatOf(push.Target));
    } else if (push.Topic == eLRSVote::VOTE_WOLF) {
        // Remembered so that ShowPrey can draw the others' choices again when the panel is
        // reopened.
        prey_.push_back(push.Target);
        ShowClaws(push.Target);
    }
}

// Shows the wolves' choices again when their vote was opened anew.
void LRSVoteCtr::ShowPrey() {
    // Old effects go first, or they would pile up with those drawn again. The user's own choice is
    // added only once the server has accepted it.
    LRS3DEffectCtr::Instance()->ClearWolfEffect();
    for (const std::string& userid : prey_)
        ShowClaws(userid);
    if (voted_ == VoteID && !choice_.empty())
        ShowClaws(choice_);
}

// -- The wolves have chosen ----------------------------------------------------------------------------------------

static void ShowResult(const std::string& userid, OperaResultPlaneType type) {
    Watcher::Dispatch(M::LRSshowresulttipplane, true, userid, type);
}

void LRSVoteCtr::WolfVoteRequestPush(const Protos::VoteResultPush& result) {
    if (result.Topic != eLRSVote::VOTE_WOLF)
        return;
    countdown_.Close();
    // From here on, late choices of other wolves are dropped by VotePush.
    VoteID = -1;
    // The wolves agree only if there is exactly one winner; none or several leave the prey empty.
    bool agree = result.Winner.size() == 1;
    wolfkilluserid = agree ? result.Winner[0] : "";
    auto staging = LRS3DEffectCtr::Instance();
    staging->ClearWolfEffect();
    // Takes the effect off whoever was chosen but isn't the prey. The prey keeps it, to be
    // confirmed below.
    for (const auto& [voter, chosen] : result.Voted)
        if (!chosen.empty() && chosen != wolfkilluserid)
            staging->PlayWolfHurtDone(chosen);
    if (wolfkilluserid != OwnId())
        staging->PlayWolfHurtDone(OwnId());
    if (!agree) {
        // Without a prey there is nothing to show first, so the wolves' eyes close after 1 instead
        // of 2 and then 1 more.
        WolfOperaOverToBiYan();
        return ShowResult("", Wolf);
    }
    Watcher::Dispatch(M::LRSwolfkilltip, true, SeatOf(wolfkilluserid));
    staging->PlayWolfSure(wolfkilluserid);
    // The victim is copied, as `wolfkilluserid` may change before the timer fires. The callback
    // starts the same timer again for the closing of the eyes, so IsRunning in EndHunt covers both
    // steps.
    wolves_.Start(2, {this, [this, victim = wolfkilluserid] {
                          ShowResult(victim, Wolf);
                          WolfOperaOverToBiYan();
                      }});
}

void LRSVoteCtr::WolfOperaOverToBiYan() {
    wolves_.Start(1, {LRS3DEffectCtr::Instance(), &LRS3DEffectCtr::WolfOperaCom});
}

// If day breaks before the wolves' eyes have closed here, the hunt ends at once.
void LRSVoteCtr::EndHunt() {
    // Nothing to cut short if the steps are through or the hunt never came to a result here.
    if (!wolves_.IsRunning())
        return;
    wolves_.Close();
    LRS3DEffectCtr::Instance()->PlayWolfHurtDone(std::exchange(wolfkilluserid, ""));
}

void LRSVoteCtr::WolfKillDoneEvent(const Shared<LRSEvent>& event) {
    countdown_.Close();
    // The others wake for the next step and hear again; only a living wolf has a panel, an open
    // microphone and the sound to close.
    if (!IsLivingWolf()) {
        LRSVoiceCtr::Instance()->ShieldVoice(false);
        return LRS3DEffectCtr::Instance()->GodStartOpera(event->FirstTarget());
    }
    CloseVote();
    LRSVoiceCtr::Instance()->OpenVoice(false);
    LRSAudioCtr::GetInstance()->StopAudio(LRSAudioName::wolf_bkg);
}

// -- The village has -----------------------------------------------------------------------------------------------

void LRSVoteCtr::VoteRequestPush(const Shared<LRSEvent>& event) {
    auto result = event->voteResultPush;
    if (!result)
        return;
    // A result may arrive when a newer vote is open. With 8 open, the result of 7 still names the
    // sheriff or the exiled, but mustn't close the panel of 8 or reset its number.
    bool isNewest = VoteID == -1 || VoteID == int(result->VoteId);
    if (isNewest)
        VoteID = voted_ = -1;
    if (result->Topic == eLRSVote::VOTE_EXILE)
        return Exile(*result);
    if (result->Topic == eLRSVote::VOTE_POLICE && isNewest)
        CloseVote();
    if (result->Topic == eLRSVote::VOTE_POLICE || result->Topic == eLRSVote::VOTE_POLICE_APPLY)
        BecomesPolice(*result);
}

void LRSVoteCtr::ClosePanels() {
    countdown_.Close();
    // Sends the closing message of each panel without asking which one is open. Marks and the
    // running choice stay, as Open needs just the panels gone; CloseVote ends those too.
    for (const auto& close :
         {M::LRSclosewaittime, M::LRSclosejingxaunjingzhang, M::LRSclosejzvoteplane,
          M::LRSclosefangzhuvoteplane, M::LRSclosewolfkilloperaplane})
        Watcher::Dispatch(close);
}

void LRSVoteCtr::CloseVote() {
    VoteID = -1;
    ClosePanels();
    PlayerChoice::Instance()->End();
    LRSChoice::ClearMarks();
}

void LRSVoteCtr::BecomesPolice(const Protos::VoteResultPush& result) {
    Watcher::Dispatch(M::LRSjingzhanghandtip, -1);
    // A tie or an empty result changes no sheriff. The raised hands are lowered either way.
    if (result.Winner.size() != 1)
        return Log::Info(result.Winner.empty() ? "没人投警长" : "平票 需要继续投");
    LRSDataCtr::Instance()->SetPolice(result.Winner[0], true);
    Watcher::Dispatch(M::LRSshowjingzhangidentityicon, SeatOf(result.Winner[0]), true);
}

void LRSVoteCtr::Exile(const Protos::VoteResultPush& result) {
    if (result.Winner.size() != 1)
        return Log::Info(result.Winner.empty() ? "没有人被放逐" : "平票 放逐需要继续投");
    const std::string& userid = result.Winner[0];
    Log::Info(userid + ":被放逐被放逐");
    auto people = LRSDataCtr::Instance();
    // Comes before the person goes out, because IsAtTable reads it: a fool who is out without
    // ByVote would count as gone from the table.
    people->SetKilled(userid, LRSKilled::ByVote);
    if (!result.Identity.contains(userid))
        return LRSEventCtr::Instance()->GoOut(userid, 1);
    // Only the fool's card is told: it is shown, and the fool stays.
    if (auto fool = people->SetStatus(userid, true)) {
        fool->identity = eLRSIdentity::Idiot_baici;
        Watcher::Dispatch(M::LRSsetIdentity, fool);
    }
}

void LRSVoteCtr::ApplyPoliceDoneEventPussh(const Shared<LRSEvent>& event) {
    CloseVote();
    // With one candidate or none there is no vote to wait for, so the result is shown at once. Two
    // or more return here, and their hands stay up.
    if (event->targets.size() > 1) // several candidates talk before the vote
        return;
    if (!event->targets.empty())
        Watcher::Dispatch(M::LRSjingzhanghandtip, -1);
    ShowResult(event->FirstTarget(), Police);
}

void LRSVoteCtr::JZVoteDoneEventPush(const Shared<LRSEvent>& event) {
    // An event without a result counts as one without winners. Several winners show the tie with
    // the event's targets, a single one is shown as sheriff, and otherwise the result names
    // nobody.
    auto winners =
        event->voteResultPush ? event->voteResultPush->Winner : std::vector<std::string>();
    if (winners.size() > 1 && !event->targets.empty())
        return Watcher::Dispatch(M::LRSshowresultpingpiaotipplane, true, event->targets);
    ShowResult(winners.size() == 1 ? winners[0] : "", Police);
}

void LRSVoteCtr::EventExileKilled(const Shared<LRSEvent>&) {
    Play(LRSAudioName::vote);
    CloseVote();
}

// Clears what a vote or a hunt has left, whichever step was reached. Voice and sound are reset
// here too, so that they don't depend on WolfKillDoneEvent having come.
void LRSVoteCtr::EndTurn() {
    CloseVote();
    EndHunt();
    Watcher::Dispatch(M::LRSjingzhanghandtip, -1);
    LRS3DEffectCtr::Instance()->ClearWolfEffect();
    LRSVoiceCtr::Instance()->OpenVoice(false);
    LRSVoiceCtr::Instance()->ShieldVoice(false);
    LRSAudioCtr::GetInstance()->StopAudio(LRSAudioName::wolf_bkg);
}
