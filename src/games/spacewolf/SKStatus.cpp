/*
 * Shows and takes down each phase of a running game, mostly by dispatching messages to the pages
 * and calling the other controllers. SKStatus::Make picks the class for a phase; SKStatusCtr then
 * calls InTo with what caused it, Refresh if the same phase comes again, and OutTo before
 * destroying it. Each phase is a fresh object, so fields such as the speaker or the countdown's
 * progress last for one phase only. The timer belongs to the phase too, and the phases that start
 * it close it in OutTo, so that no callback fires into the next one.
 */
#include "games/spacewolf/SKStatus.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKGhostCtr.h"
#include "games/spacewolf/SKKillAfterCtr.h"
#include "games/spacewolf/SKKillCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "games/spacewolf/meeting/SKVoteCtr.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "net/Begun.h"
#include "proto/spacewolf.pb.h"
#include "ui/mvc/GameCustomEvent.h"

using M = SKmessages;

static void Play(const char* cue) { LRSAudioCtr::GetInstance()->PlayAudio(cue, LRSAudioCtr::Ship); }

// Marks somebody as out, and tells all who need to know.
static Shared<SKUser> PutOut(const std::string& userid) {
    // Gives null for an id that SetStatus does not know, and then nothing is dispatched.
    auto user = SKUserCtr::Instance()->SetStatus(userid, true);
    if (!user)
        return nullptr;
    // 0 means that no round is noted yet. Somebody noted as dead in round 2 keeps the 2 when their
    // body is reported in round 3.
    if (user->DeadRound == 0)
        user->DeadRound = unsigned(SKEventCtr::Instance()->GetRound());
    Watcher::Dispatch(M::SKshowDeadOrOffine, true, user, int(SKSeatCover::Dead));
    return user;
}

namespace {

class SKStatusFull final : public SKBaseStatus {
    DESCRIBED(SKStatusFull)
    void InTo(const Cause& cause) override {
        SendMessage(GameCustomEvent::LRSGameStartDoSomething);
        Watcher::Dispatch(MessageTypes::movehandleholdup);
        Watcher::Dispatch(M::SKshowmovehandle, false);
        Watcher::Dispatch(M::SKshowreadyplane, false);
        Watcher::Dispatch(M::SKshowinput, false);
        LRSVoiceCtr::Instance()->OpenVoice(false);
        // The time left is reckoned from the event's createtime, so a client that comes in late
        // counts only the rest.
        readygameTimer.CountDown(Begun::At(cause.event->createtime).Left(LRSCfg::SKWaitAfterFull),
                                 {this, &SKStatusFull::ShowDigit});
        SKCameraCtr::Instance()->StartCominGame();
        Play(LRSAudioName::SK_bgm_Enter);
    }
    void OutTo() override {
        readygameTimer.Close();
        Watcher::Dispatch(M::SKshowdaojishi, 0);
    }

private:
    void ShowDigit(int left) {
        // Catches up with the seconds gone. If the whole wait were 5, the first call with 5 left
        // sends one message and the next with 4 left another; a first call with 3 left sends three
        // at once.
        for (; shown_ <= LRSCfg::SKWaitAfterFull - left; ++shown_)
            Watcher::Dispatch(M::SKshowdaojishi, 1);
    }

    int shown_ = 0;
};

class SKStatusIdentity final : public SKBaseStatus {
    DESCRIBED(SKStatusIdentity)
    void InTo(const Cause& cause) override {
        // Without users there is no side to show; on Refresh, what is on screen then stays.
        if (cause.users.empty())
            return;
        auto identity = cause.users.front()->Identity;
        Watcher::Dispatch(M::SKshowidentity, identity, cause.users);
        Play(identity == eSKIdentity::Bader ? LRSAudioName::SK_Roundstart_imposter
                                            : LRSAudioName::SK_Roundstart_crew);
    }
    // Shows the new list of users; the other phases keep the empty Refresh and ignore a repeat.
    void Refresh(const Cause& cause) override { InTo(cause); }
    void OutTo() override {
        Watcher::Dispatch(M::SKshowidentity, eSKIdentity::Def, {});
        Watcher::Dispatch(M::SKgamestart);
    }
};

class SKStatusRoundStart final : public SKBaseStatus {
    DESCRIBED(SKStatusRoundStart)
    void InTo(const Cause&) override {
        // selfUser may be null: the buttons are then hidden and the identity is Def.
        auto user = SKUserCtr::Instance()->selfUser;
        auto identity = user ? user->Identity : eSKIdentity::Def;
        Watcher::Dispatch(M::SKshowoperabtn, user && !user->IsDead(),
                          identity == eSKIdentity::Gooder);
        SKBaderCtr::Instance()->LookRound();
        // Somebody inside, as SKBaderCtr tells after looking at the round, gets no movement
        // handle.
        Watcher::Dispatch(M::SKshowmovehandle, !SKBaderCtr::Instance()->IsInside());
        SKCameraCtr::Instance()->ToPlayer();
        SKGhostCtr::Instance()->StartPushPosi();
        SKKillAfterCtr::Instance()->ShowDeadPlayer(false);
        Watcher::Dispatch(M::SKshowuserplane, false);
        SKTaskCtr::Instance()->ShowTaskPlane(true);
        SKTaskCtr::Instance()->GoOnTask();
        Play(LRSAudioName::SK_Roundstart_Ready);
        Watcher::Dispatch(M::SKshowgamepronode, identity);
    }
    void OutTo() override { SKTalkCtr::EndRound(); }
};

class SKStatusAlarm final : public SKBaseStatus {
    DESCRIBED(SKStatusAlarm)
    void InTo(const Cause& cause) override {
        const auto& bodies = cause.event->targets;
        SKKillCtr::Instance()->OutGame();
        Watcher::Dispatch(M::SKshowbaogaoplane, cause.event->FirstUser(), bodies);
        for (const std::string& body : bodies)
            PutOut(body);
        for (const auto& [id, user] : SKUserCtr::Instance()->userDic)
            if (user && user->IsDead()) // also those whose body nobody has found
                Watcher::Dispatch(M::SKshowDeadOrOffine, true, user, int(SKSeatCover::Dead));
        auto after = SKKillAfterCtr::Instance();
        after->CreateDeathsilhouette(bodies);
        SKTaskCtr::Instance()->BaoGao();
        SKBaderCtr::Instance()->BaoGao();
        // Ends what SKStatusRoundStart began with StartPushPosi.
        SKGhostCtr::Instance()->StopPush();
        after->ShowDeadPlayer(false);
        after->GoToLobby();
        // Shows the report for 2 seconds; if the phase ends sooner, OutTo closes the timer and
        // takes the report down itself.
        readygameTimer.Start(2, {this, [] {
                                     Watcher::Dispatch(M::SKshowbaogaoplane, "", {});
                                     SKCameraCtr::Instance()->StartCominGame();
                                 }});
    }
    void OutTo() override {
        readygameTimer.Close();
        Watcher::Dispatch(M::SKshowbaogaoplane, "", {});
        // SKStatusRoundStart and SKSync::GameStart send the matching false.
        Watcher::Dispatch(M::SKshowuserplane, true);
        SKTalkCtr::ShowInput();
    }
};

class SKStatusTalkStart final : public SKBaseStatus {
    DESCRIBED(SKStatusTalkStart)
    void InTo(const Cause& cause) override {
        // Kept for OutTo, which is given no cause. An unknown speaker shows nothing here, and
        // cause.talk must be set.
        speaker_ = SKUserCtr::Instance()->GetData(cause.talk->UserId);
        if (!speaker_)
            return;
        Watcher::Dispatch(M::SKshowfayantip, true, speaker_->Sit);
        // Captures the seat number by value, so the callback needs nothing from this object.
        readygameTimer.CountDown(int(cause.talk->T), [sit = speaker_->Sit](int left) {
            Watcher::Dispatch(M::SKshowtalktime, sit, left);
        });
        // For somebody else's turn only the camera moves; the voice and the talk controls below
        // are for the user's own.
        if (!speaker_->isself)
            return SKCameraCtr::Instance()->TargetCameraMove(speaker_->UserId, 1);
        Watcher::Dispatch(M::SKshowtalknode, true);
        LRSVoiceCtr::Instance()->OpenVoice(true);
        Watcher::Dispatch(LRSmessages::LRSshowyusheanibtn, true);
        SKCameraCtr::Instance()->ToPlayer();
    }
    void OutTo() override {
        readygameTimer.Close();
        Watcher::Dispatch(LRSmessages::LRSshowyusheanibtn, false);
        Watcher::Dispatch(M::SKclosewaittime);
        Watcher::Dispatch(M::SKshowtalknode, false);
        // The messages above are sent whoever spoke; the seat's tip needs a known speaker.
        if (!speaker_)
            return;
        Watcher::Dispatch(M::SKshowfayantip, false, speaker_->Sit);
        if (!speaker_->isself)
            return;
        LRSVoiceCtr::Instance()->OpenVoice(false);
        SendMessage(GameCustomEvent::CLOSE_PREANI_VIEW); // the page of moves, whose button has gone
    }

private:
    Shared<SKUser> speaker_;
};

// Those who may vote leave InTo early without a timer; everybody else sees a wait that counts down
// from the event's createtime.
class SKStatusVoteStart final : public SKBaseStatus {
    DESCRIBED(SKStatusVoteStart)
    void InTo(const Cause& cause) override {
        Watcher::Dispatch(M::SKshowinputplane, false);
        Watcher::Dispatch(M::SKshowinputtopnode, false);
        Watcher::Dispatch(M::SKshowinput, false);
        if (cause.event->users.Contains(OwnId())) // SKVoteCtr shows them their vote
            return;
        Watcher::Dispatch(M::SKshowwaittime, SKTIPSHOWTYPE::VOTE, nullptr);
        readygameTimer.CountDown(Begun::At(cause.event->createtime).Left(LRSCfg::SKDurationExile),
                                 [](int left) { Watcher::Dispatch(M::SKupdatewaittime, left); });
    }
    void OutTo() override {
        readygameTimer.Close();
        Watcher::Dispatch(M::SKclosewaittime);
        SKVoteCtr::Instance()->VoteDone();
    }
};

class SKStatusVoteDone final : public SKBaseStatus {
    DESCRIBED(SKStatusVoteDone)
    void InTo(const Cause& cause) override {
        Watcher::Dispatch(M::SKshowvoteresult, cause.event->voteResultPush);
        // Stays null when nobody was voted out, and holds the last one found if there are several
        // targets; AfterKilledByVote gets it either way.
        Shared<SKUser> gone;
        for (const std::string& userid : cause.event->targets)
            if (auto user = PutOut(userid)) {
                gone = user;
                if (user->isself)
                    SKKillAfterCtr::Instance()->KilledByVote();
                Watcher::Dispatch(M::SKuserfalldown, userid);
            }
        // The result stays for 3 seconds; gone is captured by value, as the local is out of scope
        // by then.
        readygameTimer.Start(3, {this, [gone] {
                                     Watcher::Dispatch(M::SKshowvoteresult, nullptr);
                                     SKKillAfterCtr::Instance()->AfterKilledByVote(gone);
                                 }});
    }
    // Closing the timer first means that AfterKilledByVote is not called once the phase has ended.
    void OutTo() override {
        readygameTimer.Close();
        Watcher::Dispatch(M::SKshowvoteresult, nullptr);
    }
};

DESCRIBE(SKStatusFull, SKBaseStatus)
DESCRIBE(SKStatusIdentity, SKBaseStatus)
DESCRIBE(SKStatusRoundStart, SKBaseStatus)
DESCRIBE(SKStatusAlarm, SKBaseStatus)
DESCRIBE(SKStatusTalkStart, SKBaseStatus)
DESCRIBE(SKStatusVoteStart, SKBaseStatus)
DESCRIBE(SKStatusVoteDone, SKBaseStatus)

} // namespace

// Only creates the object: the caller sets its status and calls InTo, and must call OutTo before
// destroying it.
Ref<SKBaseStatus> SKStatus::Make(eSKGameStatus status) {
    switch (status) {
        using enum eSKGameStatus;
    case GameStatusFull: return Create<SKStatusFull>();
    case GameStatusRoundStart: return Create<SKStatusRoundStart>();
    case GameStatusIdentity: return Create<SKStatusIdentity>();
    case GameStatusAlarm: return Create<SKStatusAlarm>();
    case GameStatusTalkStart: return Create<SKStatusTalkStart>();
    case GameStatusExileStart: return Create<SKStatusVoteStart>();
    case GameStatusExileDone: return Create<SKStatusVoteDone>();
    default: return nullptr; // the end has a page of its own: the results
    }
}
