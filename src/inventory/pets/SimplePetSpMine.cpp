/*
 * Moves the user's own pet frame by frame as a small state machine. PerFrame hands the frame time
 * to PlayType, which measures the level distance to the owner's node and either puts a lost pet
 * back beside them or runs the handler of the current state. ChangeType switches states and sets
 * both clocks to zero, so the handlers can time themselves by waitTime. Run leads through
 * CheckStuck to StepBack and then Jump; from there the jump clip's callbacks take it on to Rise,
 * Fall and back to Follow.
 */
#include "inventory/pets/SimplePetSpMine.h"

#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/CharacterController.h"
#include "inventory/pets/PetJumps.h"
#include "inventory/pets/PetProxy.h"
#include "inventory/pets/SimplePetMgr.h"
#include "player/PlayerController.h"
#include "util/GameTool.h"
#include "vehicles/VehicleManager.h"

namespace SimplePet {

DESCRIBE(SimplePetSpMine, SimplePetSp)

constexpr float Radius = 0.13f;
constexpr float Highest = 1.4f; // over which it gets

static Vector3 Level(Vector3 way) { return {way.x, 0, way.z}; }

void SimplePetSpMine::SetData(const std::string& userId, const Shared<CFG_Vantor_pets>& row) {
    SimplePetSp::SetData(userId, row);
    if (!OwnPlayer())
        return Des();
    Listen(true);
    tran_follow = &OwnPlayer()->ThisNode();
    // It goes round what is solid, and nobody bumps into it.
    ThisNode().SetLayer(engine::Layers::Number("NoRays"));
    mover_ = ThisNode().Add<engine::CharacterController>();
    mover_->SetTrigger(true);
    mover_->SetCentre({0, Radius + 0.01f, 0});
    mover_->SetSize(Radius, 2 * Radius);
    mover_->slopeLimit = 60;
    mover_->stepOffset = 0.2f;
    ToOwner();
    // Comes last, since it may put the pet away again at once.
    ShowPre(OwnPlayer()->isswimming ||
            Vehicle::VehicleManager::GetInstance()->PlayerIsEnterVehicle()); // since before it came
}

void SimplePetSpMine::Des() {
    Listen(false);
    SimplePetSp::Des();
}

void SimplePetSpMine::Listen(bool on) {
    Hearing change(this, on);
    change(MessageTypes::showswing, &SimplePetSpMine::ShowPre);
    change(MessageTypes::IsDriving, &SimplePetSpMine::ShowPre);
}
void SimplePetSpMine::ShowPre(bool isElsewhere) {
    // Only the beginning counts: when the swim or the ride ends, nothing here brings the pet back.
    if (!isElsewhere)
        return;
    PetProxy::StopFollowing(MainAccountData::Instance()->userBase->pets_id);
    SimplePetMgr::GetInstance()->UnUseFun(GetUid());
}

// Doesn't call the base's PerFrame, so Glide never pulls this pet towards told poses.
void SimplePetSpMine::PerFrame() {
    if (!tran_follow && OwnPlayer()) // a new one, such as after new looks
        tran_follow = &OwnPlayer()->ThisNode();
    if (tran_follow)
        PlayType(engine::Clock::FrameTime());
}

// -- What it does -------------------------------------------------------------------------------------------------------

void SimplePetSpMine::ChangeType(State state) {
    // Asking for the current state leaves the clocks running, so callers that need a fresh start
    // set waitTime to zero themselves.
    if (state == type)
        return;
    type = state;
    waitTime = kaSiTime = 0;
    switch (state) {
    case State::Stay: PlayAniSetInt(PetGait::Stay), AniSpeedChange(tuning.idlespeed); break;
    case State::Follow: PlayAniSetInt(PetGait::Run), AniSpeedChange(1); break;
    case State::Play: PlayAniSetInt(PetGait::Play), AniSpeedChange(1); break;
    case State::Jump: PlayAniSetInt(PetGait::Jump), AniSpeedChange(tuning.jumpaniSpeed); break;
    // StepBack keeps the running clip. Rise and Fall keep the jump clip, which has to play on to
    // reach its later callbacks.
    default: break;
    }
}

// It doesn't swim. Inside a bubble there is air, whatever is above.
static bool IsUnderWater(Vector3 feet) {
    constexpr float Deep = 0.2f; // to its belly
    if (OwnPlayer() && OwnPlayer()->isInAir)
        return false;
    // Cast upwards from the feet, so the distance to the surface is the depth: 0.3 is under water,
    // 0.15 is not, and dry feet below no water hit nothing.
    auto surface = engine::Physics::CastRay(feet, Vector3::Up, engine::Physics::Endless,
                                            engine::Layers::Mask({"Water"}));
    return surface && surface->distance > Deep;
}

static bool IsWaterAt(Vector3 place) {
    constexpr float Below = 3;
    auto ground = PetJump::GroundAt(place);
    // Where no ground is found, a point 3 units down stands in for it.
    return IsUnderWater(ground ? ground->point : place + Vector3::Down * Below);
}

// Neither in a boat nor up to the knees in water.
bool SimplePetSpMine::IsOwnerAshore() const {
    constexpr float Draught = 3;
    const Vector3 place = tran_follow->Position();
    // Water below counts only while they are carried; somebody on foot on a bridge is still
    // ashore.
    const bool isAfloat = IsCarried() && engine::Physics::CastRay(place, Vector3::Down, Draught,
                                                                  engine::Layers::Mask({"Water"}));
    return !isAfloat && !IsUnderWater(place);
}

bool SimplePetSpMine::IsCarried() { return OwnPlayer() && OwnPlayer()->mTrafficSystemId != "0"; }

// The pet fell out of the room, or its owner has climbed something. In a ferris wheel the pet stays below.
bool SimplePetSpMine::IsLeftBelow() const {
    return tran_follow->Position().y - ThisNode().Position().y > (IsCarried() ? 60 : 6);
}

void SimplePetSpMine::PlayType(float time) {
    constexpr float LongestJump = 2;
    // Height is left out here and judged by IsLeftBelow instead.
    float distance = Level(tran_follow->Position() - ThisNode().Position()).Length();
    waitTime += time;
    const bool isLost =
        distance >= tuning.maxdis || IsLeftBelow() || IsUnderWater(ThisNode().Position());
    // With the owner afloat or in the water there is no good place beside them, so the current
    // state goes on.
    if (isLost && IsOwnerAshore())
        return ToOwner();
    switch (type) {
    case State::Stay:
    case State::Play: return StayNear(time, distance);
    case State::Follow: return Run(time, distance);
    case State::StepBack: return StepBack(time);
    case State::Jump: Move({}, time); break;
    case State::Rise: Move(ahead_ + Vector3::Up * rises_, time); break;
    case State::Fall: Move(ahead_, time); break;
    }
    // Only Jump, Rise and Fall get here, as the other states return above. Each has its own 2
    // seconds, because ChangeType restarts waitTime.
    if (waitTime > LongestJump) // some models don't tell when they land
        ChangeType(State::Follow);
}

void SimplePetSpMine::StayNear(float time, float distance) {
    // No step of its own, but it still falls if the ground is gone.
    Move({}, time);
    if (distance >= tuning.dis)
        return ChangeType(State::Follow);
    if (type == State::Stay)
        Face(tran_follow->Position() - ThisNode().Position());
    if (waitTime < tuning.playtime)
        return;
    // Needed because the choice may be the state it is already in, which ChangeType ignores;
    // without this it would choose again every frame.
    waitTime = 0;
    ChangeType(float(GameTool::Random(0, 100)) <= tuning.playpro ? State::Play : State::Stay);
}

void SimplePetSpMine::Run(float time, float distance) {
    constexpr float Ahead = 0.5f;
    if (distance < tuning.dis)
        return ChangeType(State::Stay);
    Vector3 way = tran_follow->Position() - ThisNode().Position();
    // Faster the further behind: with the default tuning, 6 units away gives 6 units a second.
    // Read keeps rundisValue from being zero.
    float speed = distance / tuning.rundisValue * tuning.runspeedDisValue * tuning.runspeed;
    Face(way);
    way = Level(way).Normalised();
    if (IsWaterAt(ThisNode().Position() + way * Ahead))
        return WaitAshore(time);
    // Set every frame, since WaitAshore shows the standing gait without leaving Follow.
    PlayAniSetInt(PetGait::Run);
    Move(way * speed, time);
    AniSpeedChange(speed * tuning.runaniSpeed);
    CheckStuck(time);
}

// Waits at the water. Once its owner has been ashore for a while, it is put beside them.
void SimplePetSpMine::WaitAshore(float time) {
    PlayAniSetInt(PetGait::Stay);
    AniSpeedChange(tuning.idlespeed);
    Move({}, time);
    // The same clock as in CheckStuck. It starts over whenever the owner is not ashore.
    kaSiTime = IsOwnerAshore() ? kaSiTime + time : 0;
    if (kaSiTime >= tuning.maxKaSiTime)
        ToOwner();
}

void SimplePetSpMine::CheckStuck(float time) {
    // Measured from the last place where it got on, not from the last frame, so trembling on the
    // spot doesn't count as progress. After 4 seconds within 0.2 units, by default, it goes to
    // StepBack.
    if ((ThisNode().Position() - daotuiV).Length() > tuning.disDaotuiV) {
        kaSiTime = 0;
        daotuiV = ThisNode().Position();
    } else if ((kaSiTime += time) >= tuning.maxKaSiTime) {
        ChangeType(State::StepBack);
    }
}

void SimplePetSpMine::StepBack(float time) {
    Vector3 way = Level(tran_follow->Position() - ThisNode().Position()).Normalised();
    // Two phases on one clock: with the defaults the first lasts until 2 seconds, the second until
    // 3.8, then comes the jump.
    if (waitTime <= tuning.backtime) {
        AniSpeedChange(tuning.backanispeed * tuning.backspeed);
        Move(-way * tuning.backanispeed, time);
    } else if (waitTime < tuning.backtime + tuning.backfronttime) {
        AniSpeedChange(tuning.backfrontanispeed * tuning.backfrontspeed);
        Move(way * tuning.backfrontspeed, time);
    } else {
        ChangeType(State::Jump);
    }
}

// -- Its jump, as its animation goes --------------------------------------------------------------------------------------

// Jumps as high as the hurdle needs.
void SimplePetSpMine::JumpStart() {
    constexpr float Rises = 0.3f, Spare = 0.25f, Least = 2.2f; // seconds, units, units a second
    // The clip may tell this late, after the state has changed; then it is ignored.
    if (type != State::Jump || !tran_follow)
        return;
    Vector3 way = Level(tran_follow->Position() - ThisNode().Position()).Normalised();
    // Must be set before Hurdle, which looks in this direction.
    ahead_ = way * std::max(tuning.runspeed, Least);
    float height = Hurdle();
    // Enough to clear the top by Spare within Rises: a hurdle of 0.5 needs 0.75 / 0.3 = 2.5 units
    // a second. Without one, jumpspeed alone decides.
    rises_ = std::max(tuning.jumpspeed, height > 0 ? (height + Spare) / Rises : 0);
    ChangeType(State::Rise);
}
void SimplePetSpMine::JumpFall() {
    if (type == State::Rise)
        ChangeType(State::Fall);
}
void SimplePetSpMine::JumpEnd() {
    // Rise is taken too, in case the clip lands without having told of the fall.
    if (type == State::Fall || type == State::Rise)
        ChangeType(State::Follow);
}

float SimplePetSpMine::Hurdle() const {
    Vector3 from = ThisNode().Position(), way = ahead_.Normalised();
    float highest = 0;
    // Feels the ground in steps of 0.1 ahead. Each ray starts 1.5 above the feet and ends level
    // with them, so lower ground gives no height. Players are masked out, or the owner would be a
    // hurdle.
    for (float far = 0.1f; far < 0.9f; far += 0.1f) {
        auto top = engine::Physics::CastRay(
            from + way * far + Vector3::Up * (Highest + 0.1f), Vector3::Down, Highest + 0.1f,
            engine::Physics::RayLayers & ~engine::Layers::Mask({"player", "AIPlayer"}),
            engine::Triggers::Skip);
        if (top)
            highest = std::max(highest, top->point.y - from.y);
    }
    return highest;
}

// -- Moving -------------------------------------------------------------------------------------------------------------

void SimplePetSpMine::ToOwner() {
    ShowEffect();
    const Vector3 owner = tran_follow->Position();
    Vector3 beside = tuning.disFolV;
    // Only the first side is tested; the opposite one, such as -0.2, 0.2, -0.2, is taken as it is.
    if (IsWaterAt(owner + beside)) // it would fall in again and again
        beside = {-beside.x, beside.y, -beside.z};
    ThisNode().SetPosition(owner + beside);
    // Otherwise it would arrive with the speed of its last fall.
    falls_ = 0;
    waitTime = 0;
    ChangeType(State::Stay);
}

void SimplePetSpMine::Face(Vector3 way) {
    constexpr float Pace = 10; // of the way in a second
    // Too short a way gives no direction to look along.
    if (Level(way).Length() < 0.05f)
        return;
    Quaternion wish = Quaternion::LookAlong(Level(way));
    // At 60 frames a second this turns a sixth of what is left; the limit keeps a long frame from
    // turning too far.
    ThisNode().SetRotation(Quaternion::Slerp(ThisNode().Rotation(), wish,
                                             std::min(1.f, Pace * engine::Clock::FrameTime())));
}

void SimplePetSpMine::Move(Vector3 way, float time) {
    constexpr float Gravity = 9.8f, Fastest = 12, Presses = 0.5f; // to the ground
    // While rising, the upward part of the way does all the lifting. On the ground a slight push
    // keeps contact on slopes; in the air the fall gains 9.8 a second, up to 12. As it adds up per
    // call, call it once a frame.
    if (type == State::Rise)
        falls_ = 0;
    else
        falls_ = mover_->IsGrounded() ? Presses : std::min(falls_ + Gravity * time, Fastest);
    if (way != Vector3() || !mover_->IsGrounded())
        mover_->Move((way + Vector3::Down * falls_) * time);
}

} // namespace SimplePet
