// How SugerPlayer runs, slides, jumps and falls.
#include "games/race/SugerPlayer.h"

#include "engine/animation/Animator.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "games/race/SugarEffectCtr.h"
#include "games/race/SugarInputModule.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameMap.h"
#include "games/race/flow/SugarHuashuiPath.h"
#include "player/PlayerAudioMgr.h"
#include "player/PlayerController.h"

using engine::ForceMode, engine::Physics;

constexpr float Step = Clock::FixedStep;

bool SugerPlayer::CanSteer() const {
    return CheckControl() && PlayerController::GetInstance()->IsContorl &&
           Clock::Now() >= steersFrom_;
}

void SugerPlayer::FixedStep() {
    if (state_ != State::Free && Clock::Now() >= until_)
        NextState();
    WatchLimp();
    if (Rigid->IsKinematic())
        return;
    FeelGround();
    if (isOnGround)
        BeHitGroundAction(); // a limp racer's limbs tell this, if it has any
    Vector3 steered =
        CanSteer() ? PlayerController::GetInstance()->WayOf(inputModule->MoveInput) : Vector3();
    if (inHuati && huashui)
        Slide(steered);
    else
        Run(steered);
    Accelerate();
    Fall();
    ShowMove();
}

// A limp racer that is put elsewhere gets up first, so that all of it moves.
void SugerPlayer::WatchLimp() {
    constexpr float Farthest = 2; // units that it can fly in a step
    const Vector3 now = ThisNode().Position(), before = std::exchange(place_, now);
    if (!IsLimp() || Vector3::Distance(now, before) < Farthest)
        return;
    ThisNode().SetPosition(before);
    Normal();
    ThisNode().SetPosition(now);
}

// -- The ground ------------------------------------------------------------------------------------------------------------

// A ball is let down, a little narrower than the body: so walls don't count, but the edge that it stands on does.
void SugerPlayer::FeelGround() {
    constexpr float Wide = 0.18f, Lift = 0.25f;
    constexpr float Near = 0.06f, Holds = 0.25f; // so far down it stays on slopes and steps
    constexpr float Steep = 0.64f;
    constexpr double Grace = 0.1; // over an edge one may still jump

    const bool wasOnGround = isOnGround;
    const bool leaves = Clock::Now() < leavesUntil_;
    const Vector3 feet = Rigid->Position();
    const float falls = -Rigid->Velocity().y * Step;
    ground_.reset();
    auto hit = leaves ? std::nullopt
                      : Physics::CastSphere(feet + Vector3::Up * (Wide + Lift), Wide, Vector3::Down,
                                            Lift + (wasOnGround ? Holds : std::max(Near, falls)),
                                            ~engine::Layers::Mask({"player"}) & Physics::RayLayers,
                                            engine::Triggers::Skip);
    // Wedged between two steep sides it stands, too.
    if (hit && (hit->normal.y >= Steep || std::abs(Rigid->Velocity().y) < 0.5f)) {
        ground_ = Ground();
        ground_->normal = hit->normal.y >= Steep ? hit->normal : Vector3::Up;
        // A wider ball touches a slope earlier.
        ground_->gap =
            hit->distance - Lift - (baseCollider->Radius() - Wide) * (1 / ground_->normal.y - 1);
        if (hit->collider->Material())
            ground_->friction = hit->collider->Material()->dynamicFriction;
        ground_->carrier = &hit->collider->ThisNode();
        ground_->place = ground_->carrier->PointToLocal(feet);
        ground_->at = feet;
        lastGround_ = Clock::Now();
    }
    isOnGround = !leaves && Clock::Now() - lastGround_ <= Grace;
    isjump = !isOnGround;
    if (isOnGround && !wasOnGround)
        Land();
}

void SugerPlayer::Land() {
    ChangeBoolParameters("inPudao", false);
    if (!inHuati && Clock::Now() < jumpsUntil_)
        Jump();
}

void SugerPlayer::LeaveGround() {
    constexpr double Leaves = 0.1; // until its feet are out of reach of the ground
    ground_.reset();
    isOnGround = false;
    isjump = true;
    leavesUntil_ = Clock::Now() + Leaves;
}

// What it stands on may move between two steps.
void SugerPlayer::LateFrame() {
    constexpr float Farthest = 1; // beyond that it was put elsewhere
    if (!ground_ || !ground_->carrier || Rigid->IsKinematic())
        return;
    Vector3 now = ground_->carrier->PointToWorld(ground_->place);
    Vector3 way = now - std::exchange(ground_->at, now);
    if (way != Vector3() && way.Length() < Farthest)
        Rigid->Carry(way);
}

// -- Its own legs ------------------------------------------------------------------------------------------------------------

void SugerPlayer::Run(Vector3 steered) {
    constexpr float Speed = 5, AirSpeed = 4;
    constexpr float Pace = 60, AirPace = 14, IcePace = 2.5f; // how fast it gets there
    constexpr float Ice = 0.2f;
    constexpr float Turns = 12, AirTurns = 4;
    bool isOnIce = ground_ && ground_->friction <= Ice;
    float pace = !isOnGround ? AirPace : isOnIce ? IcePace : Pace;
    if (state_ != State::Pushed)
        way_ = Vector3::MoveTowards(way_, steered * (isOnGround ? Speed : AirSpeed), pace * Step);
    Move();
    if (steered == Vector3())
        return;
    EndClip();
    Turn(steered, isOnGround ? Turns : AirTurns);
}

// Whoever steers gets a little aside, and so to another branch.
void SugerPlayer::Slide(Vector3 steered) {
    constexpr float Aside = 3, Pace = 30, Turns = 8;
    Vector3 ahead = huashui->GetNextPathPoint(Rigid->Position())->Position() - Rigid->Position();
    ahead.y = 0;
    // Beyond its last point it goes on.
    if (slideWay_ == Vector3() || Vector3::Dot(ahead, slideWay_) > 0.1f)
        slideWay_ = ahead.Normalised();
    Vector3 right = Vector3::Cross(Vector3::Up, slideWay_);
    Vector3 wanted = slideWay_ * huatiSpeed + right * (Vector3::Dot(right, steered) * Aside);
    way_ = Vector3::MoveTowards(way_, wanted, Pace * Step);
    Move();
    Vector3 up = ground_ ? ground_->normal : Vector3::Up;
    Turn(slideWay_ - up * Vector3::Dot(up, slideWay_), Turns);
}

void SugerPlayer::Move() {
    constexpr float Lifts = 0.5f; // more than a belt that leads up
    if (ground_ && continueForce.y > 0 && Vector3::Dot(ground_->normal, continueForce) > Lifts)
        LeaveGround();
    Vector3 way = (way_ + continueForce) * Step;
    if (ground_) {
        Vector3 up = ground_->normal;
        way.y -= (up.x * way.x + up.z * way.z) / up.y + ground_->gap;
    }
    Rigid->MoveTo(Rigid->Position() + way);
}

void SugerPlayer::Turn(Vector3 ahead, float pace) {
    if (ahead != Vector3())
        Rigid->TurnTo(Quaternion::Slerp(Rigid->Rotation(), Quaternion::LookAlong(ahead),
                                        1 - std::exp(-pace * Step)));
}

// On the ground it keeps its height by itself, so that it neither trembles nor creeps down a slope; what has thrown it is
// lost to the ground. In the air it falls faster than other things.
void SugerPlayer::Fall() {
    constexpr float More = 3, Gravity = 9.81f;
    velocity = Rigid->Velocity();
    Rigid->usesGravity = !ground_;
    if (!ground_)
        return Rigid->AddForce(Vector3::Down * More, ForceMode::Acceleration);
    velocity.y = 0;
    velocity = Vector3::MoveTowards(velocity, {}, buff_ ? 0 : ground_->friction * Gravity * Step);
    Rigid->SetVelocity(velocity);
}

// -- Jumping -----------------------------------------------------------------------------------------------------------------

void SugerPlayer::Jump() {
    constexpr float Speed = 6, SlideSpeed = 10, DiveSpeed = 2.5f;
    constexpr double DiveAfter = 0.2, Remembered = 0.2;
    if (!CanSteer())
        return;
    double now = Clock::Now();
    if (isOnGround) {
        EndClip(); // it may be dancing
        PlayerAudioMgr::instance()->PlayAudio("Audio/jump", "jump");
        Rigid->SetVelocity(Vector3::Up * (inHuati ? SlideSpeed : Speed));
        LeaveGround();
        jumpsUntil_ = 0;
        divesFrom_ = now + DiveAfter;
    } else if (now < divesFrom_) {
        jumpsUntil_ = now + Remembered;
    } else {
        Rigid->AddForce(ThisNode().Forward() * DiveSpeed, ForceMode::VelocityChange);
        ChangeBoolParameters("inPudao", true);
        divesFrom_ = Never;
    }
}

// -- The slide -----------------------------------------------------------------------------------------------------------------

void SugerPlayer::StartHuati() {
    if (std::exchange(inHuati, true))
        return;
    ChangeBoolParameters("inHuati", true);
    baseCollider->SetCentre({0, 0.4f, 0});
    baseCollider->SetSize(0.2f, 0.8f);
    if (auto race = SugarGame::Running())
        huashui = race->GameMap ? race->GameMap->HuashuiCom : nullptr;
    if (huashui)
        huashui->RestartPath(Rigid->Position());
    slideWay_ = {};
}

void SugerPlayer::EndHuati(const std::string& push) {
    constexpr float Strength = 10;
    if (!std::exchange(inHuati, false))
        return;
    ChangeBoolParameters("inHuati", false);
    baseCollider->SetCentre({0, 0.75f, 0});
    baseCollider->SetSize(0.2f, 1.5f);
    ThisNode().SetAngles({0, ThisNode().Angles().y, 0});
    if (push == "1")
        Rigid->AddForce((slideWay_ + ThisNode().Forward()) * (huatiSpeed * Strength));
}

// -- How it looks ----------------------------------------------------------------------------------------------------------------

void SugerPlayer::ShowMove() {
    constexpr float Speed = 5;
    jumpTime_ = isOnGround ? 0 : jumpTime_ + Step;
    ChangeBoolParameters("onGround", isOnGround);
    ChangeFloatParameters("jumpTime", jumpTime_);
    ChangeFloatParameters("movespeed", inHuati ? 0 : std::min(way_.Length() / Speed, 1.f));
}

void SugerPlayer::PerFrame() {
    bool moves = isOnGround && (inHuati || way_.Length() > 1) && !Rigid->IsKinematic();
    if (moves)
        effectCtr->PlayRunEffect(ThisNode().Position() + Vector3::Up * 0.3f, inHuati);
    else
        effectCtr->HideRunEffect();
}
