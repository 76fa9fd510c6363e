#include "player/others/Ai.h"

#include "assets/download/Downloader.h"
#include "avatar/PreloadRoleModel.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "components/rides/RoleInObjectSyncController.h"
#include "components/rides/TakeRideComponent.h"
#include "components/seats/SeatComponent.h"
#include "components/sport/BallRig.h"
#include "config/account/MainAccountData.h"
#include "config/tables/DataController.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "games/race/SugarEffectCtr.h"
#include "games/race/SugarRBModule.h"
#include "interaction/DoubleInteraction.h"
#include "player/AnimatorEditorEvent.h"
#include "player/Footing.h"
#include "player/FreeView.h"
#include "player/Player.h"
#include "player/PlayerSet.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/PlayerSync.h"
#include "vehicles/TrafficSystemManager.h"

#include <algorithm>
#include <map>

DESCRIBE(Ai, RoleBase)

static const std::string None = "0", BallWalk = "basketball_walk", BallRest = "basketball_idle";

void Ai::Created() {
    RoleBase::Created();
    if (animator)
        animator->ThisNode().GetOrAdd<AnimatorEditorEvent>()->isPlayer = false;
    if (auto pump = PlayerSync::Instance())
        interval = pump->syncpushInterval;
    SwitchState("idle", 0, SameClip::Restarts);
    preloadModel = ThisNode().GetBelow<PreloadRoleModel>(Inactive::Include);
    if (preloadModel)
        preloadModel->loadCompleteCb = {this, &Ai::LoadComplete};
}

// Goes straight to the newest place, without showing the way since they were hidden.
void Ai::Enabled() {
    if (mSyncStateCache.empty())
        return;
    issync = false;
    SyncState(std::exchange(mSyncStateCache, {}).back());
    if (!IsStopUpdata && !mIsUseVehicle)
        Interpolate(); // now, as the user may be about to hug them
}
void Ai::Disabled() { EndLookToTarget(); }

void Ai::PerFrame() {
    Downloader::ForOthers scope;
    Replay(Clock::RealFrameTime());
    Board();
    if (!IsStopUpdata && !mIsUseVehicle)
        Interpolate();
}

// -- Where they are ----------------------------------------------------------------------------------------

void Ai::AddSyncState(const Protos::SyncUserPosition& record) {
    if (!m_isNeedDelay)
        return SyncState(record);
    constexpr std::size_t most = 20; // records, two seconds: beyond that the avatar jumps
    if (mSyncStateCache.size() == most)
        mSyncStateCache.pop_front();
    mSyncStateCache.push_back(record);
}

// A lost record comes again some 0.3 seconds later, with all behind it. So the pace follows how many are left: nobody
// stops dead on the way, or leaps.
void Ai::ChoosePace(float time) {
    constexpr float wanted = 2, eagerness = 0.25f, slowest = 0.25f, fastest = 3;
    constexpr float most = 6; // that it changes in a second
    const float left = float(mSyncStateCache.size()) + 1 - std::min(elapsed / interval, 1.f);
    float pace = std::min(1 + (left - wanted) * eagerness, fastest);
    if (left < 1 && curClipname != "idle") // more are due, except from who stands
        pace = std::max(left, slowest);
    pace_ = std::clamp(pace, pace_ - most * time, pace_ + most * time);
}

// "swrun" ends in "swidle". "" for what is no step.
static std::string RestAfter(const std::string& clip, const engine::Animator& animator) {
    static const std::map<std::string, std::string> others{{"downswim", "downswimstand"},
                                                           {"dz_shahe_patizi", "stairstand"},
                                                           {"downstair", "stairstand"}};
    if (auto found = others.find(clip); found != others.end())
        return found->second;
    if (clip.starts_with("invert")) // whoever led them has let go since
        return "idle";
    for (std::string_view step : {"walk", "run"}) {
        if (!clip.ends_with(step))
            continue;
        const std::string rest = clip.substr(0, clip.size() - step.size()) + "idle";
        return animator.HasState(rest) ? rest : ""; // some dances have such names, too
    }
    return "";
}

// When their link is lost in the middle of a step or a leap, they stand, instead of walking on the spot or hanging in
// the air.
static void RestInPlace(Ai& ai) {
    const auto& animator = ai.animator;
    if (!animator)
        return;
    const bool isRacing = ai.isSugarAni;
    if (isRacing && animator->GetBool("inDie"))
        return;
    if (isRacing ? !animator->GetBool("onGround") : ai.curClipname.starts_with("jump")) {
        auto record = ai.GetSyncUserPosition();
        Footing::Land(ai.ThisNode(), record);
        if (isRacing)
            record.SugarAni.Make().OnGround = true;
        ai.SyncState(record);
    } else if (!isRacing) {
        ai.SetSyncAniState(RestAfter(ai.curClipname, *animator));
    } else if (animator->GetFloat("movespeed") > 0) {
        Protos::SyncSugarAniState rest;
        rest.OnGround = true;
        ai.SyncSugarAni(rest);
    }
}

void Ai::Replay(float time) {
    if (m_isNeedDelay)
        ChoosePace(time);
    else
        pace_ = 1;
    elapsed += time * pace_;
    while (elapsed >= interval && !mSyncStateCache.empty()) {
        const float late =
            // The part of this frame after the record's end.
            std::min(elapsed - interval, time * pace_);
        const auto record = std::move(mSyncStateCache.front());
        mSyncStateCache.pop_front();
        SyncState(record);
        elapsed = late;
    }
    if (!m_isNeedDelay || elapsed < interval)
        return;
    pace_ = 0; // arrived: the next way begins slowly, too
    elapsed += time;
    GoWithGround();
    constexpr float Silence = 2; // seconds
    if (elapsed < Silence || !issync || IsStopUpdata || !uiddouble.empty())
        return;
    if (!IsAnimatorStopUpdata)
        return RestInPlace(*this);
    if (!stoppedWithBall_ && animator && animator->Now().state == BallWalk) {
        Dribble(BallRest);
        stoppedWithBall_ = true;
    }
}

// On a lift they go up and down with it, even if their link is lost and tells nothing.
void Ai::GoWithGround() {
    if (!issync || IsStopUpdata || mIsUseVehicle || mTrafficSystemId != None)
        return ground_.reset();
    if (!ground_) {
        constexpr float waist = 0.5f, below = 0.3f;
        auto hit = engine::Physics::CastRay(receive.position + Vector3::Up * waist, Vector3::Down,
                                            waist + below, Surroundings(), engine::Triggers::Skip);
        ground_ = Ground();
        if (hit) {
            Node& thing = hit->collider->ThisNode();
            ground_ = {&thing, thing.PointToLocal(hit->point), hit->point.y};
        }
    }
    if (!ground_->thing)
        return;
    const float height = ground_->thing->PointToWorld(ground_->place).y;
    // Twice as fast as the ground until they stand on it, as records tell where they were a moment ago.
    const float step = 2 * (height - std::exchange(ground_->height, height));
    float& feet = receive.position.y;
    feet = std::clamp(height, feet + std::min(step, 0.f), feet + std::max(step, 0.f));
}

void Ai::SyncState(const Protos::SyncUserPosition& record) {
    if (std::exchange(stoppedWithBall_, false) && animator->Now().state == BallRest)
        Dribble(BallWalk);
    SetSyncPosition({record.X, record.Y, record.Z}, record.RY, record.TrafficID,
                    {record.LX, record.LY, record.LZ});
    if (record.SugarAni)
        SyncSugarAni(*record.SugarAni);
    if (together_ == Together::Ends) {
        // In a vehicle a late record mustn't change their clip.
        if (!IsAnimatorStopUpdata && !mIsUseVehicle)
            SetSyncAniState(record.Ani);
        return;
    }
    if (together_ == Together::Leads)
        SetSyncAniState(record.Ani);
    PlayerFollow();
    if (isNoSync)
        return;
    OpenWalkLayer(record.NormalFiveStateLayer, record.NormalFiveStateWeight);
    WalkState(RoleAnimatorStateFiveLayer(record.NormalRoleFiveAnimator));
    WalkStateisFollow();
}

void Ai::SetSyncPosition(Vector3 position, float yaw, const std::string& trafficId, Vector3 local) {
    if (IsBot() && trafficId.empty()) {
        issync = false;
        return;
    }
    const std::string& ride = trafficId.empty() ? None : trafficId;
    TrafficIDJupde(ride);
    boarding_.reset();
    if (mTrafficSystemId != ride) // the ride isn't here yet: Board() tries again
        boarding_ = Boarding{ride, {local, yaw}};
    GoTo({mTrafficSystemId == None ? position : local, yaw});
}

void Ai::PutTo(Vector3 position, float yaw) {
    mSyncStateCache.clear();
    issync = false;
    GoTo({position, yaw});
    ThisNode().SetPosition(position);
    ThisNode().SetAngles({0, yaw, 0});
}

// For rides that come after the people in them: whoever stands still there sends no more records.
void Ai::Board() {
    if (!boarding_)
        return;
    TrafficIDJupde(boarding_->ride);
    if (mTrafficSystemId == None)
        return;
    GoTo(boarding_->place);
    boarding_.reset();
}

void Ai::GoTo(const Pose& pose) {
    constexpr float Fastest = 50; // metres a second; nobody is seen to fly through a door
    before = issync ? Now() : pose;
    if ((pose.position - before.position).Length() > Fastest * interval)
        before = pose;
    receive = pose;
    ground_.reset();
    issync = true;
    elapsed = 0;
}

// Gets on or off a ride through the scene. Whoever hangs on something else, such as a seat, has left it by that.
void Ai::TrafficIDJupde(const std::string& trafficId) {
    auto traffic = TrafficSystemManager::GetInstance();
    const auto above = ThisNode().Parent();
    const bool isInside = above && above->Get<RoleInObjectSyncController>();
    if (!isInside && mTrafficSystemId != None) {
        traffic->SyncAiExitTrafficSystem(&ThisNode());
        mTrafficSystemId = None;
        issync = false; // the last place was measured in the ride
    }
    if (mTrafficSystemId == trafficId || mIsUseVehicle || (above && !isInside))
        return;
    if (isInside)
        traffic->SyncAiExitTrafficSystem(&ThisNode());
    bool isOn = trafficId != None && traffic->SyncAiEnterTrafficSystem(&ThisNode(), trafficId);
    mTrafficSystemId = isOn ? trafficId : None;
    issync = issync && !isInside && !isOn;
}

static float Turned(float from, float to, float part) {
    return from + std::remainder(to - from, 360.f) * part;
}

Ai::Pose Ai::Now() const {
    float part = std::clamp(elapsed / interval, 0.f, 1.f);
    return {before.position + (receive.position - before.position) * part,
            Turned(before.yaw, receive.yaw, part)};
}

std::optional<std::pair<Vector3, Quaternion>> Ai::NewestPlace() const {
    if (!issync || mTrafficSystemId != None)
        return std::nullopt;
    Pose newest = receive;
    if (!mSyncStateCache.empty()) {
        const auto& record = mSyncStateCache.back();
        newest = {{record.X, record.Y, record.Z}, record.RY};
    }
    return std::pair(newest.position, Quaternion::FromAngles({0, newest.yaw, 0}));
}

Vector3 Ai::NewestPosition() const {
    const auto place = NewestPlace();
    return place ? place->first : ThisNode().Position();
}

void Ai::Interpolate() {
    if (!issync)
        return;
    Pose now = Now();
    if (mTrafficSystemId == None)
        ThisNode().SetPosition(now.position);
    else
        ThisNode().SetLocalPosition(now.position);
    ThisNode().SetAngles({0, now.yaw, 0});
}

void Ai::VehicleEnterFun() {
    TrafficIDJupde(None); // the vehicle may stand in a ride, which they get on again afterwards
    mIsUseVehicle = true;
    SetSyncAniState("idle"); // they sit, and tell no clips
}
void Ai::VehicleExitFun() {
    mIsUseVehicle = false;
    boarding_.reset();
    before = receive = {ThisNode().Position(), ThisNode().Angles().y};
}

void Ai::GetOff() {
    IsStopUpdata = IsAnimatorStopUpdata = false;
    VehicleExitFun();
    if (curClipname == "idle") // told before something held them, it has to be played anew
        SwitchState("idle", 0.2f, SameClip::Restarts);
    SetSyncAniState("idle");
}

// -- How they move -------------------------------------------------------------------------------------------

void Ai::SetSyncAniState(const std::string& name) {
    if (!animator || isSugarAni || name == curClipname || name.empty())
        return;
    if (playerSet && !mIsUseVehicle && name != "hand_front" && name != "hand_back")
        playerSet->TriggerClear();
    // A throw out of a run begins while the last steps are still played, which mustn't end it.
    auto now = animator->Now();
    bool isThrowing =
        now.state == "reserved" && !now.loops && now.clip && now.clip->name != curClipname;
    curClipname = name;
    if (isThrowing && name == "idle")
        return;
    const auto& settings = *DataController::CustomArg;
    animator->speed = name == "run"    ? settings.RunAniSpeed
                      : name == "walk" ? settings.WalkAniSpeed
                                       : 1;
    if (animator->GetClip(name))
        animator->CrossFade(name, 0.2f);
    else
        AiController::GetInstance()->AiPlayAni(name, {this, &Ai::ReservedLoadOk});
}

void Ai::Do(const std::string& name) {
    if (name == curClipname && RestsInLastPose())
        curClipname.clear(); // lets the same clip play again
    SetSyncAniState(name);
}

void Ai::Dribble(const std::string& clip, float from) {
    stoppedWithBall_ = false;
    animator->CrossFadeFor(0.1f, clip, 0, from);
    BallRig::Of(*this).Play(clip.c_str(), from);
}

void Ai::ReservedLoadOk(const Shared<engine::Clip>& clip) {
    if (curClipname == clip->name) // not if they do something else by now
        ReservedLoadAnimator(clip);
}

void Ai::ReservedLoadAnimator(const Shared<engine::Clip>& clip) {
    PlayInstead("reserved", clip);
    if (animator)
        animator->Play("reserved");
}

bool Ai::InLoading() const { return preloadModel && preloadModel->isWearing; }

void Ai::LoadComplete() {
    Log::Info("ai load complete :" + AiUserId);
    if (rbModule)
        rbModule->ForceShape();
    preloadModel->loadCompleteCb = {};
}

// -- Looking at somebody -------------------------------------------------------------------------------------

void Ai::StartLookTarget(const Ref<Player>& player) {
    if (!canlook || looking)
        return;
    auto body = player->ThisNode().GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    if (!body)
        return;
    StartLookTarget(body->GetBonePos("Head"));
    lookTimer_ = StartRoutine([](Ai& ai) -> Routine {
        co_await Seconds(5);
        ai.EndLookToTarget();
        ai.canlook = false; // looks again when that person has gone and come back
    }(*this));
}

void Ai::StartLookTarget(const Ref<Node>& target) {
    if (looking)
        return;
    if (!lookTargetCom)
        lookTargetCom = ThisNode().GetBelow<RoleHeadLookAt>(Inactive::Include);
    if (!lookTargetCom)
        return;
    lookTargetCom->SetEnabled(true);
    lookTargetCom->SetTarget(target);
    looking = true;
}

void Ai::EndLookToTarget() {
    StopRoutine(lookTimer_);
    canlook = true;
    if (looking && lookTargetCom)
        lookTargetCom->SetTarget(nullptr);
    looking = false;
}

// -- Actions of two people ------------------------------------------------------------------------------------

void Ai::SelectSend(int kind) {
    ActionType = kind;
    isselectDo = true;
}
void Ai::AiInterState(const std::string& uid) { uiddouble = uid; }
void Ai::AiDoingInter(const std::string& uid) {
    uiddouble = uid;
    isdong = true;
    isselectDo = false;
}

void Ai::AiCancelState() {
    isdong = isselectDo = false; // also when a seat or a horse has them
    OpenWalkLayer2(5, 0);
    if (!std::exchange(uiddouble, "").empty())
        DoubleInteraction::GetInstance()->End(this);
}

void Ai::ClearDestroyFront() {
    if (isselectDo || !uiddouble.empty()) // before it is destroyed together with who carries it
        DoubleInteraction::GetInstance()->OnGone(this);
    if (Child)
        Child->ThisNode().SetParent(nullptr);
    Child = nullptr;
}

void Ai::Destroyed() {
    if (isselectDo || !uiddouble.empty())
        DoubleInteraction::GetInstance()->OnGone(this);
    if (auto seat = playerSet ? playerSet->seat : nullptr)
        seat->ActionEndEvent(playerSet);
    if (effectCtr)
        effectCtr->ClearEffect();
    if (trc)
        trc->NetExitSync();
    RoleBase::Destroyed();
}
