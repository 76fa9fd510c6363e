/*
 * Decides several times a second whom the user may kill or report, and carries both wishes to the
 * server. Two repeating timers drive it: looptimekill counts down a wolf's wait and then looks for
 * a victim, looptimebaogao looks for bodies and the red button. Each look stores its find and
 * updates outline and button; a tap uses up that find and sends the request. Kills come back as an
 * answer in KillResult and as an event in EventKill, in either order, and unanswered_ makes sure
 * that one bite starts only one wait.
 */
#include "games/spacewolf/SKKillCtr.h"

#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "games/spacewolf/SKAniCtr.h"
#include "games/spacewolf/SKChair.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKEvent.h"
#include "games/spacewolf/SKKillAfterCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/werewolf/LRSCfg.h"
#include "net/Begun.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

DESCRIBE(SKKillCtr, CSingletion<SKKillCtr>)

using M = SKmessages;

static constexpr float Often = 0.1f; // seconds from one look around to the next

SKKillCtr::SKKillCtr() { Watcher::On(M::SKRESETDATA, {this, &SKKillCtr::Reset}); }

// None when they are too far away, or not built yet. Who is in a vent is far below them.
static Ref<Node> InReach(const std::string& userid) {
    constexpr float KILLDIS = 1.23f;
    auto ai = AiController::GetInstance()->GetAi(userid);
    auto avatar = OwnPlayer();
    if (!ai || !avatar || avatar->isUnderground)
        return nullptr;
    Vector3 way = ai->ThisNode().Position() - avatar->ThisNode().Position();
    return way.Length() <= KILLDIS ? &ai->ThisNode() : nullptr;
}

static bool IsInSight(const Node& somebody) {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return false;
    const Vector3 from = camera->ThisNode().Position();
    // The ray is just as long as the way to them, so a wall behind them doesn't count. People in
    // between don't hide anybody either, as the mask leaves them out.
    const Vector3 way = somebody.Position() + Vector3::Up * 0.8f - from; // not to the floor
    const int things = engine::Physics::RayLayers & ~engine::Layers::Mask({"player", "AIPlayer"});
    return !engine::Physics::CastRay(from, way.Normalised(), way.Length(), things,
                                     engine::Triggers::Skip);
}

// -- Rounds -----------------------------------------------------------------------------------------------------------

void SKKillCtr::RoundStart(int round) {
    StartCheckBaoGao();
    // Kept beside the seconds that are left, because the countdown shows its progress as a share
    // of the whole wait.
    maxDuration = round == 1 ? LRSCfg::SKDurationWolfFirst : LRSCfg::SKDurationWolf;
    StartCheckKill(maxDuration);
}

void SKKillCtr::RecontentRoundStart(const List<std::string>& bodies) {
    // Set before the check starts, so that its looks already know the bodies of this round.
    baogaouserids = bodies;
    StartCheckBaoGao();
    maxDuration = LRSCfg::SKDurationWolf;
    if (auto user = SKUserCtr::Instance()->selfUser)
        StartCheckKill(user->TimeDown);
}

// Also forgets the bodies, so nobody can report them in a later round. isAtChair_ stays, since it
// says where the user stands and not what the round allows.
void SKKillCtr::OutGame() {
    looptimekill.Close();
    looptimebaogao.Close();
    killoutline.Around(nullptr);
    baogaooutline.Around(nullptr);
    Watcher::Dispatch(M::SKshowkillbtn, false);
    Watcher::Dispatch(M::SKshowbapgaobtn, false);
    inkilled.clear();
    unanswered_.reset();
    inbaogao.clear();
    inbaogaoAuto = false;
    baogaouserids.clear();
}

void SKKillCtr::Reset(bool) {
    OutGame();
    // With kChair empty again, InitBaoGaoChair can put a new one on the next ship.
    Destroy(std::exchange(kChair, nullptr));
    isAtChair_ = false;
}

// -- A wolf -----------------------------------------------------------------------------------------------------------

void SKKillCtr::StartCheckKill(int seconds) {
    auto user = SKUserCtr::Instance()->selfUser;
    if (!user || !user->IsLivingWolf())
        return;
    seconds = Begun::AsTold().Left(seconds); // the wait goes on while the phone sleeps
    user->TimeDown = seconds;
    // A point in time and not a counter, so uneven ticks don't stretch the wait.
    ready_ = Clock::SinceStart() + seconds;
    inkilled.clear();
    killoutline.Around(nullptr);
    Watcher::Dispatch(M::SKshowkillbtn, false);
    looptimekill.Repeat(0, {this, &SKKillCtr::DaoJiShiUpdate});
    // Called directly too, so the display, or with 0 seconds the first look around, doesn't wait
    // for a tick.
    DaoJiShiUpdate();
}

void SKKillCtr::DaoJiShiUpdate() {
    float left = float(ready_ - Clock::SinceStart());
    // With 7.5 s left of a wait of 30 this sends 8 and 0.25. The max keeps a wait of 0 from being
    // divided by.
    if (left > 0)
        return Watcher::Dispatch(M::SKkilldaojishi, std::ceil(left),
                                 left / float(std::max(maxDuration, 1)));
    // The same timer goes on from counting to looking, so for a living wolf it runs through the
    // whole round. RestAfterBite and KillResult take IsRunning as the sign of that.
    looptimekill.Repeat(Often, {this, &SKKillCtr::AiUpdate});
    AiUpdate();
}

// The first one in reach, not the nearest: the button doesn't change hands while people mill about.
void SKKillCtr::AiUpdate() {
    // Emptied before each look, so a tap can't bite somebody who has walked off since.
    inkilled.clear();
    Ref<Node> target;
    for (const auto& [userid, user] : SKUserCtr::Instance()->userDic) {
        if (user->isself || user->IsDead())
            continue;
        auto near = InReach(userid);
        if (!near || !IsInSight(*near))
            continue;
        inkilled = userid;
        target = near;
        break;
    }
    killoutline.Around(target);
    Watcher::Dispatch(M::SKshowkillbtn, bool(target));
}

void SKKillCtr::KillOther() {
    if (inkilled.empty())
        return Log::Info("没人");
    Log::Info("kill :" + inkilled);
    unanswered_ = {.victim = std::exchange(inkilled, ""), .hasFallen = false};
    SKSync::Instance()->KillRequest(unanswered_->victim);
}

void SKKillCtr::KillResult(bool isok) {
    // Taken out at once, so an answer counts once. One that comes after OutGame finds nothing and
    // is dropped.
    const auto bite = std::exchange(unanswered_, {});
    if (!bite)
        return;
    // Four cases. Yes before the fall starts the rest now; yes after it changes nothing, as
    // EventKill has started the rest; no before it leaves all as it was; no after it ends the rest
    // with a wait of 0.
    if (!bite->hasFallen && isok)
        RestAfterBite();
    // It was another wolf's bite, so this one needn't rest.
    if (bite->hasFallen && !isok && looptimekill.IsRunning())
        StartCheckKill(0);
}

void SKKillCtr::RestAfterBite() {
    if (!looptimekill.IsRunning()) // the round is over
        return;
    SKAniCtr::Instance()->PlayerKill();
    maxDuration = LRSCfg::SKDurationWolf;
    StartCheckKill(maxDuration);
}

// -- Who fell ---------------------------------------------------------------------------------------------------------

void SKKillCtr::EventKill(const Shared<SKEvent>& event) {
    if (event->targets.empty())
        return Log::Warning("无人死亡???????????????????");
    for (const std::string& userid : event->targets) {
        auto user = SKUserCtr::Instance()->SetStatus(userid, true);
        if (!user)
            continue;
        // SKKillAfterCtr compares this with the current round to decide whether the body is still
        // shown.
        user->DeadRound = unsigned(event->round);
        if (user->isself) {
            Log::Info("自己死亡");
            // A dead user can neither bite nor report, so both checks end before the fall.
            OutGame();
            SKKillAfterCtr::Instance()->Killed();
            continue;
        }
        // The fall stands in for the answer, which may be lost.
        if (unanswered_ && !unanswered_->hasFallen && userid == unanswered_->victim) {
            SKSync::Instance()->StopWaiting();
            // Marked before the rest begins, so that a late yes in KillResult doesn't start the
            // wait a second time.
            unanswered_->hasFallen = true;
            RestAfterBite();
        }
        Watcher::Dispatch(M::SKuserfalldown, userid);
        SKKillAfterCtr::Instance()->Fall(userid);
        // Each body is listed once, even if the same fall is told again.
        if (!baogaouserids.Contains(userid))
            baogaouserids.push_back(userid);
    }
}

// -- Calling everybody ------------------------------------------------------------------------------------------------

void SKKillCtr::InitBaoGaoChair() {
    auto chair = SKElementMag::GetInstance()->baogaochair;
    auto trigger = chair ? chair->Find("trigger") : nullptr;
    // Only with a collider on the trigger, and only one at a time: further calls change nothing
    // while kChair is there.
    if (!kChair && trigger && trigger->Get<engine::Collider>())
        kChair = trigger->Add<SKChair>();
}

void SKKillCtr::BaoGaoNorResult(bool isin) {
    isAtChair_ = isin;
    // Updates the button without waiting for the next look. With the timer stopped, as between
    // rounds or for the dead, only the place is noted.
    if (looptimebaogao.IsRunning())
        BaoGaoUpdate();
}

bool SKKillCtr::CanAlarm() const {
    auto user = SKUserCtr::Instance()->selfUser;
    // With a limit of 1, the first call is free at a count of 0, and a count of 1 bars the second.
    return isAtChair_ && user && user->AlarmCount < LRSCfg::SKAlarmCountLimit;
}

void SKKillCtr::StartCheckBaoGao() {
    auto user = SKUserCtr::Instance()->selfUser;
    if (user && !user->IsDead())
        looptimebaogao.Repeat(Often, {this, &SKKillCtr::BaoGaoUpdate});
}

void SKKillCtr::BaoGaoUpdate() {
    inbaogao.clear();
    Ref<Node> body;
    // The order is that of the list, so of two bodies in reach the one that fell first is taken.
    for (const std::string& userid : baogaouserids)
        if ((body = InReach(userid))) {
            inbaogao = userid;
            break;
        }
    inbaogaoAuto = CanAlarm(); // comes before reporting a body
    // While the button would call an alarm no body is outlined, as the tap wouldn't report it.
    baogaooutline.Around(inbaogaoAuto ? nullptr : body);
    Watcher::Dispatch(M::SKshowbapgaobtn, inbaogaoAuto || body);
}

void SKKillCtr::BaoGaoOther() {
    // Both finds are used up together, so a body in reach isn't reported by the next tap after an
    // alarm. The next look fills them again.
    const bool alarms = std::exchange(inbaogaoAuto, false); // a second tap asks for nothing
    const std::string body = std::exchange(inbaogao, "");
    if (!alarms && body.empty())
        return Log::Info("报告没人");
    if (!alarms)
        Log::Info("baogao :" + body);
    // Remembered because the answer says only yes or no, and just the red button counts against
    // the limit.
    asked_ = alarms ? SKAlarmType::Emergency : SKAlarmType::Body;
    SKSync::Instance()->BaoGaoRequest(asked_);
}

// Only counts the call: the meeting itself comes as an event.
void SKKillCtr::BaoGoaResult(bool isok) {
    auto user = SKUserCtr::Instance()->selfUser;
    if (isok && user && asked_ == SKAlarmType::Emergency)
        ++user->AlarmCount;
}
