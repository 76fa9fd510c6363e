/*
 * Carries an avatar on a board, in one of two modes that EnableControl chooses by the kind of
 * role. For the user, joystick and jump events set the state that FixedStep turns into gliding,
 * rising and leaning, and TellPose sends the result to the room. For an Ai, Follow and
 * AiPushTransform store what was told, and FixedStep blends towards it. Clips drive the logic as
 * well: the jump clip is what makes IsJumping true. GetOff undoes the seat for both modes.
 */
#include "components/sport/SkierController.h"

#include "avatar/body/CustomRoleController.h"
#include "components/framework/SceneElement.h"
#include "components/framework/UseInteractionState.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/templates/Template.h"
#include "player/FreeView.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "room/PlayerSync.h"
#include "server/NetworkController.h"

#include <algorithm>
#include <cmath>

DESCRIBE(SkierController, Behaviour,
         FIELDS(motorSpeedFactor, jumpTime, SpeedJump, slantAngleFactor, aiFollowFactor, modelRoles,
                modelSki, rolePoint, FxModel))

using M = MessageTypes;
using engine::Physics;
using enum SkierController::SkierClipEnum;

Ref<SkierController> SkierController::Make(const RoleBase& role) {
    auto made = engine::BuildTemplate("Prefab/Model/skier");
    made->SetPosition(role.ThisNode().Position());
    made->SetRotation(role.ThisNode().Rotation());
    return made->Get<SkierController>();
}

void SkierController::Created() { rig = Get<engine::RigidBody>(); }

void SkierController::Destroyed() {
    // The avatar may have another board by now, and then it is left alone. Otherwise it has to get
    // off here, as its node hangs below this one.
    if (roles && roles->skierController == Ref<SkierController>(this))
        GetOff();
    // Once the foot has taken the ski model, it is no longer below this node and wouldn't go with
    // it.
    if (modelSki)
        Destroy(modelSki);
}

void SkierController::Listen() {
    Hearing hears(this);
    hears(M::movehandle, &SkierController::InputMove);
    hears(M::jumphandle, &SkierController::JumpFunc);
    hears(M::SceneQuit, &SkierController::SceneQuit);
    // After a lost link the user gets off and on again, so that all hear it.
    hears("TakeRideReconnect", &SkierController::SceneQuit);
    hears("SkierStartClip", &SkierController::SkierStartClip);
}

// -- On and off --------------------------------------------------------------------------------------------------------

void SkierController::TakeControls(bool take) {
    auto controller = PlayerController::GetInstance();
    const Callback<> end{this, &SkierController::SceneQuit};
    // A resting stick goes out before the controls change hands, so that whoever listens doesn't
    // keep the last direction. This board isn't listening yet at that point.
    if (take)
        Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    take ? controller->Take(end, UseInteractionState::Skier) : controller->GiveBack(end);
    *SceneElement::isClearAction = take;
    ismoveing = false;
}

// Getting on needs a role, which is used unchecked. Getting off works without one and ends with
// the board destroyed, so a board serves for one ride.
void SkierController::EnableControl(bool enable, const Ref<RoleBase>& role) {
    if (!enable) {
        if (roles)
            GetOff();
        return Destroy(&ThisNode());
    }
    m_isai = bool(role.As<Ai>());
    if (!m_isai)
        TakeControls(true);
    roles = role;
    role->skierController = this;
    role->SetEnableCharacterController(false);
    if (auto ai = role.As<Ai>()) {
        // The avatar's own updates have to rest, or they would compete with the board for its
        // place and clips. The body is kinematic because the told poses move it, not forces.
        ai->IsStopUpdata = ai->IsAnimatorStopUpdata = true;
        rig->SetKinematic(true);
    } else {
        Listen();
        // From here on TellPose reports the place of the board, and the avatar's own position
        // isn't sent beside it.
        PlayerSync::Instance()->RemoveSyncPositionBase(role);
    }
    Node& node = role->ThisNode();
    // The parent comes first: the zeros after it are meant relative to rolePoint.
    node.SetParent(rolePoint);
    node.SetLocalPosition({});
    node.SetLocalAngles({});
    // Needs the role set above, without which ChangeClip does nothing.
    ChangeClip(start);
}

void SkierController::GetOff() {
    // Emptied first, so that Destroyed, which follows soon, doesn't get the avatar off a second
    // time.
    auto role = std::exchange(roles, nullptr);
    role->skierController = nullptr;
    Node& node = role->ThisNode();
    node.SetParent(nullptr, Keep::WorldPlace);
    node.Persist();
    // Only the heading stays: angles of (20, 90, 5) on the slope become (0, 90, 0), and the avatar
    // stands upright.
    node.SetAngles({0, node.Angles().y, 0});
    role->SetEnableCharacterController(true);
    if (auto ai = role.As<Ai>())
        return ai->GetOff();
    TakeControls(false);
    PlayerSync::Instance()->AddSyncPosition(role);
    PlayerSync::Instance()->StartPush();
    NetworkController::GetInstance()->SkierControl(false, -1);
    role->ActionCom();
}

void SkierController::SceneQuit() { EnableControl(false); }

// -- Clips ---------------------------------------------------------------------------------------------------------------

void SkierController::ChangeClip(SkierClipEnum clip) {
    if (clip == CurrentBallEnum || !roles)
        return;
    // Read before the clip is overwritten: after a jump the gliding state starts from its
    // beginning, otherwise at 0.3.
    float from = CurrentBallEnum == jump ? 0 : 0.3f;
    CurrentBallEnum = clip;
    auto play = [&](const char* state, float at) {
        if (roles->animator)
            roles->animator->CrossFadeFor(0.15f, state, 0, at);
    };
    if (clip == start)
        play("skiguodu", 0);
    else if (clip == idle || clip == walk)
        play("skihuabanxingzou", from);
    else if (clip == jump)
        play("skitiao", 0);
    if (m_isai)
        return;
    // A user who moves on before the first clip reaches its moment still gets the board fixed to
    // the foot.
    if (clip != start)
        SkierStartClip();
    NetworkController::GetInstance()->SkierControl(true, int(clip));
}

// The foot is on the board, which moves with it from now on.
void SkierController::SkierStartClip() {
    // Happens once per ride; further calls, from the clip or from ChangeClip, end here.
    if (std::exchange(isVinReady, true) || !roles)
        return;
    auto body = roles->ThisNode().GetBelow<VantaClient::CustomRoleController>();
    if (auto foot = body ? body->GetBonePos("Foot_R") : nullptr)
        modelSki->SetParent(foot, Keep::WorldPlace);
}
void SkierController::SkierStartClipAI() {
    SkierStartClip();
    // Plays what Follow held back: a jump told during the first clip begins now.
    if (skierdata != none)
        ChangeClip(skierdata);
}

void SkierController::Follow(SkierClipEnum clip) {
    skierdata = clip;
    if (isVinReady)
        ChangeClip(clip);
}

// -- The user --------------------------------------------------------------------------------------------------------------

// To the side where the stick points.
static float LeanFor(float x, float y) {
    // Straight ahead is 0 degrees and the angle grows to the left. A stick at (-1, 1) gives 45 and
    // a lean of -7.5; (1, 1) gives 315 and 7.5. Within 10 degrees of straight ahead, and from 80
    // to 280, there is no lean.
    float degrees = std::fmod(std::atan2(-x, y) * 57.29578f + 360, 360.f);
    if (degrees > 10 && degrees < 80)
        return -5 - 5 * (degrees - 10) / 70;
    if (degrees > 280 && degrees < 350)
        return 5 + 5 * (degrees - 280) / 70;
    return 0;
}

void SkierController::InputMove(float x, float y) {
    // Kept even during a jump, when the rest is skipped: EndJump hands it in again.
    stick_ = {x, y};
    if (m_isai || IsJumping())
        return;
    ismoveing = x != 0 || y != 0;
    FxModel->SetActive(ismoveing);
    slantAngle = ismoveing ? LeanFor(x, y) : 0;
    if (ismoveing)
        rotateAngle = PlayerController::GetInstance()->WayOf({x, y});
    else if (isVinReady)
        ChangeClip(idle);
}

void SkierController::JumpFunc() {
    if (!m_isai)
        ChangeClip(jump);
}

std::optional<engine::PhysicsHit> SkierController::Ground(float reach) const {
    constexpr float above = 0.3f;
    // The ray starts a little above the body, so ground is found even if the body has sunk into it
    // slightly. The default reach allows 0.25 below.
    return Physics::CastRay(rig->Position() + Vector3::Up * above, Vector3::Down, above + reach,
                            Surroundings(), engine::Triggers::Skip, rig.Get());
}

static Vector3 Along(Vector3 way, Vector3 normal) {
    // Takes away the part that points along the normal, which must have length 1. Forward (0, 0,
    // 1) on a normal of (0, 0.8, 0.6) becomes (0, -0.6, 0.8), downhill.
    return (way - normal * Vector3::Dot(way, normal)).Normalised();
}

void SkierController::Glide(float time) {
    if (!IsJumping()) // in each frame, as the camera may turn while the stick is still
        rotateAngle = PlayerController::GetInstance()->WayOf(stick_);
    auto ground = IsJumping() ? std::nullopt : Ground();
    Vector3 ahead = ThisNode().Forward();
    if (ground)
        ahead = Along(ahead, ground->normal);
    // Turns by a share of what is left: a fifth in a step of 0.02 seconds. The cap keeps a long
    // step from turning too far.
    rig->TurnTo(Quaternion::Slerp(rig->Rotation(), Quaternion::LookAlong(rotateAngle),
                                  std::min(time * 10, 1.f)));
    // Way and height go into a single move. The height is the one Rise set in the step before,
    // since Glide runs first.
    rig->MoveTo(rig->Position() + ahead * (motorSpeedFactor * time) + Vector3::Up * jumpValue);
}

void SkierController::EndJump() {
    jumpTimeFlag = jumpValue = 0;
    // The clip has to change before InputMove, which ignores the stick as long as IsJumping holds.
    ChangeClip(stick_ == Vector2() ? idle : walk); // the thumb may have let go during the jump
    InputMove(stick_.x, stick_.y);
}

void SkierController::Rise(float time) {
    if (jumpTimeFlag < jumpTime) {
        // With the defaults, steps of 0.02 seconds lift by 0.16 each, close to 4.8 units in all.
        // Coming down is left to the physics.
        jumpValue = SpeedJump * time;
        jumpTimeFlag += time;
    }
    if (jumpTimeFlag >= jumpTime)
        return EndJump();
    rig->SetVelocity({}); // no weight while it rises
    // While the board moves, Glide has already added the height; doing it here too would lift
    // twice.
    if (!ismoveing)
        rig->MoveTo(rig->Position() + Vector3::Up * jumpValue);
}

void SkierController::Lean(float time) {
    auto ground = Ground();
    Quaternion slope;
    if (ground) {
        // Off the ground the lean stays as it was. On it, a step of 0.02 seconds closes 8 percent
        // of the gap by default.
        lerp += (slantAngle - lerp) * std::min(time * slantAngleFactor, 1.f);
        // The slope is turned into the body's own frame, because it is set as a local rotation of
        // the model.
        slope = rig->Rotation().Inverse() *
                Quaternion::LookAlong(Along(ThisNode().Forward(), ground->normal), ground->normal);
    }
    Quaternion wanted = slope * Quaternion::FromAxis(Vector3::Forward, lerp);
    modelRoles->SetLocalRotation(wanted);
}

void SkierController::TellPose(float time) {
    constexpr float pause = 0.1f;
    timer -= time;
    Pose now{rig->Position(), rig->Rotation(), modelRoles->LocalRotation()};
    if (timer > 0)
        return;
    timer = pause;
    // Standing still sends nothing. The position has a small tolerance, the rotations must be
    // equal.
    if ((now.position - told_.position).Length() < 1e-5f && now.rotation == told_.rotation &&
        now.offset == told_.offset)
        return;
    told_ = now;
    NetworkController::GetInstance()->SkierTransform(now.position, now.rotation, now.offset);
}

// A sleeping phone tells nothing more: lands first, or the others would see its user hang in the air.
void SkierController::AppPaused(bool isPaused) {
    constexpr float highest = 5;
    auto below = isPaused && roles && !m_isai ? Ground(highest) : std::nullopt;
    if (!below)
        return;
    auto network = NetworkController::GetInstance();
    // The others would otherwise keep the jump clip while the app is paused. The clip here stays,
    // so the jump can go on afterwards.
    if (IsJumping())
        network->SkierControl(true, int(idle));
    network->SkierTransform(below->point, rig->Rotation(), modelRoles->LocalRotation());
    told_ = {}; // tells the real place as soon as the phone is awake
}

void SkierController::FixedStep() {
    float time = Clock::FrameTime();
    if (!roles) // whoever stood on it has left the room
        return Destroy(&ThisNode());
    if (!m_isai) {
        if (ismoveing)
            Glide(time);
        if (IsJumping())
            Rise(time);
        else
            Lean(time);
        return TellPose(time);
    }
    if (!target_)
        return;
    // By default a step of 0.02 seconds covers a fifth of the distance: 1 unit shrinks to 0.8,
    // then to 0.64.
    float share = std::min(aiFollowFactor * time, 1.f);
    rig->TurnTo(Quaternion::Slerp(rig->Rotation(), target_->rotation, share));
    rig->MoveTo(rig->Position() + (target_->position - rig->Position()) * share);
    modelRoles->SetLocalRotation(Quaternion::Slerp(modelRoles->LocalRotation(), target_->offset,
                                                   std::min(slantAngleFactor * time, 1.f)));
}

void SkierController::AiPushTransform(Vector3 position, Quaternion rotation, Quaternion offset) {
    constexpr float far = 5;
    // The first pose and a leap of more than 5 units from the last told one are taken at once;
    // sliding there would look like a flight.
    if (!target_ || (position - target_->position).Length() > far) {
        ThisNode().SetPosition(position);
        ThisNode().SetRotation(rotation);
    }
    target_ = {position, rotation, offset};
}
