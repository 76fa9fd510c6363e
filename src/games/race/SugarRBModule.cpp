/*
 * Lets a racer hang limp and brings it back to its feet. ActiveRagdoll gives the bones bodies,
 * capsules and joints and stops the animation. While limp, the avatar follows its bones, or
 * without Rigid the bones are pulled to the avatar. CloseRagdoll removes what was added, and GetUp
 * and Rise blend from the lying pose into the animation. Filled limbs_ mean limp bones, and
 * rising_ above zero means getting up.
 */
#include "games/race/SugarRBModule.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "config/GameDefine.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "games/race/SugarBones.h"
#include "games/race/SugarRBEvent.h"

using VantaClient::CustomRoleController;

DESCRIBE(SugarRBModule, Behaviour)
DESCRIBE(SugarRBEvent, Behaviour)

constexpr float SpineHeight = 0.3f; // above the place of who hangs limp, at most

// -- The shape of racers ---------------------------------------------------------------------------------------------------

// Short and broad, with a head of the usual size.
void SugarRBModule::ForceShape() {
    auto role = ThisNode().GetBelow<CustomRoleController>(Inactive::Include);
    if (!role || (role->creater && role->creater->isSpecial))
        return;
    role->KeepFeet([&] {
        role->ThisNode().SetLocalScale(Vector3::One * 0.82f); // with its moves
        role->SetBoneScale("Pelvis", {1.12f, 1, 1.12f});
        role->SetBoneScale("Neck_01", {1.12f, 1.22f, 1.12f}); // the head grows from there
    });
}

// -- Limp ------------------------------------------------------------------------------------------------------------------

void SugarRBModule::ActiveRagdoll() {
    // Set even if no bones are found below: limbs_ then stays empty, and AddForce pushes Rigid
    // instead.
    if (std::exchange(inRagDoll, true))
        return;
    animator_ = ThisNode().GetBelow<engine::Animator>();
    auto role = ThisNode().GetBelow<CustomRoleController>();
    Root = role ? role->ThisNode().Find("Bip_01") : nullptr;
    if (!Root || !Root->FindDeep(SugarBone::All[0].name))
        return; // without bones only the animation shows it, and the body flies in one piece

    // The avatar's solid shapes would collide with the bones' capsules. Only those changed here
    // are remembered, so real triggers stay triggers later. This has to come before Hang, or the
    // new capsules would be changed too.
    for (const auto& shape : ThisNode().GetAllBelow<engine::Collider>())
        if (!shape->IsTrigger()) {
            shape->SetTrigger(true);
            solid_.push_back(shape);
        }
    for (const SugarBone& bone : SugarBone::All)
        Hang(bone);
    // Knocked down while it got up: the hips aren't at their usual place.
    if (std::exchange(rising_, 0) > 0)
        limbs_.front().position = hipsPosition_;
    // The bones take over the speed of the body before it turns kinematic; otherwise a racer hit
    // in flight would stop and drop.
    if (Rigid) {
        for (const Limb& limb : limbs_)
            limb.body->SetVelocity(Rigid->Velocity());
        Rigid->SetKinematic(true);
    }
    if (animator_)
        animator_->SetEnabled(false);
    // The local place is for GetUp to restore, the world place for KeepBones to hold.
    rootPosition_ = Root->LocalPosition();
    rootRotation_ = Root->LocalRotation();
    restsAt_ = Root->Position();
    restsTurned_ = Root->Rotation();
    restsSince_ = Root->PlaceVersion();
}

const SugarRBModule::Limb* SugarRBModule::Find(std::string_view bone) const {
    auto found =
        std::ranges::find_if(limbs_, [&](const Limb& limb) { return bone == limb.bone->name; });
    return found == limbs_.end() ? nullptr : &*found;
}

void SugarRBModule::Hang(const SugarBone& bone) {
    auto node = Root->FindDeep(bone.name);
    if (!node)
        return;
    auto shape = node->Add<engine::CapsuleCollider>();
    shape->SetSize(bone.shape.radius, bone.shape.height, bone.shape.along);
    shape->SetCentre(Vector3::Up * bone.shape.middle);
    auto body = node->Add<engine::RigidBody>();
    body->mass = bone.weight;
    body->drag = 0.1f;
    body->angularDrag = 0.8f;
    body->mostSpin = 12;
    added_.insert(added_.end(), {shape, body});
    // Finds only bones hung earlier, which is why the table lists holders first. If the holder is
    // missing in this skeleton, the bone gets no joint.
    if (const Limb* holder = Find(bone.holder)) {
        auto joint = holder->node->Add<engine::Joint>();
        joint->other = body;
        joint->anchor = holder->node->PointToLocal(node->PointToWorld(Vector3::Up * bone.pivot));
        joint->findsRest = false;
        joint->rest = Quaternion::FromAngles(bone.rest);
        const auto& turns = bone.turns;
        // Only the turn about x has two separate ends. A thigh goes from -100 to 25 there, 25
        // either way in twist and 30 either way aside.
        joint->leastTurn = {turns.least, -turns.twist, -turns.aside};
        joint->mostTurn = {turns.most, turns.twist, turns.aside};
        added_.push_back(joint);
    }
    // Without Rigid the racer follows its own client, so contacts here don't decide that it has
    // landed.
    if (Rigid) {
        auto relay = node->Add<SugarRBEvent>();
        relay->CollisionStayAct = {this, &SugarRBModule::RestoreState};
        added_.push_back(relay);
    }
    limbs_.push_back({&bone, node, body, node->LocalPosition()});
}

void SugarRBModule::AddForce(Vector3 force) {
    // An impulse is divided by the weight: a force of 10 gives the pelvis 10 / 3.6, about 2.8, and
    // a foot 10 * 0.6 / 1.4, about 4.3.
    for (const Limb& limb : limbs_)
        limb.body->AddForce(force * limb.bone->share, engine::ForceMode::Impulse);
    // This mode leaves mass out: a force of 9 adds a speed of 3.
    if (limbs_.empty() && Rigid)
        Rigid->AddForce(force / 3, engine::ForceMode::VelocityChange);
}

// Other people don't count as ground.
void SugarRBModule::RestoreState(const engine::Contact& contact) {
    if (contact.collider->ThisNode().Layer() != engine::Layers::Number(GameDefine::Layers::Player))
        BeHitGround();
}

void SugarRBModule::FixedStep() {
    if (limbs_.empty())
        return;
    // Follow moves the avatar and the skeleton below it, so KeepBones has to come afterwards.
    Rigid ? Follow() : Pull();
    KeepBones();
}

void SugarRBModule::LateFrame() {
    if (!limbs_.empty())
        KeepBones();
    else if (rising_ > 0)
        Rise();
}

// The avatar, with the camera and what others hear of its place, goes where its body is, and never below the ground.
void SugarRBModule::Follow() {
    const Vector3 spine = Find("Spine_01")->node->Position();
    // With the spine at height 1 and ground at 0.8, the avatar goes to 0.8; with no ground within
    // reach it goes to 0.7.
    auto ground = engine::Physics::CastRay(
        spine, Vector3::Down, SpineHeight,
        engine::Physics::RayLayers &
            ~engine::Layers::Mask({GameDefine::Layers::Player, "AIPlayer"}),
        engine::Triggers::Skip);
    ThisNode().SetPosition(ground ? ground->point : spine + Vector3::Down * SpineHeight);
}

// Another user's client says where their racer lies; the limp body here is pulled there.
void SugarRBModule::Pull() {
    const Limb& spine = *Find("Spine_01");
    Vector3 missing = ThisNode().Position() + Vector3::Up * SpineHeight - spine.node->Position();
    constexpr float Near = 0.45f, Time = 0.12f;
    if (missing.Length() < Near)
        return;
    // Aims to close the gap in 0.12 seconds but takes only 0.3 of the change in each step: 0.6
    // missing at rest asks for a speed of 5 and adds 1.5. All limbs get the same change, so they
    // keep their motion against each other.
    Vector3 change = (missing / Time - spine.body->Velocity()) * 0.3f;
    for (const Limb& limb : limbs_)
        limb.body->SetVelocity(limb.body->Velocity() + change);
}

// The avatar moves, its limp body doesn't move with it. The skeleton's top stays near the hips, since pictures leave out
// what is far from it.
void SugarRBModule::KeepBones() {
    if (Root->PlaceVersion() != restsSince_) {
        Root->SetPosition(restsAt_);
        Root->SetRotation(restsTurned_);
    }
    Node& hips = *limbs_.front().node;
    if (Vector3 place = hips.Position(); Vector3::Distance(place, restsAt_) > 0.3f) {
        // Moving the top carries the hips along, so they are put back where they were read.
        Root->SetPosition(restsAt_ = place);
        hips.SetPosition(place);
    }
    // Read last, so that the moves made here don't look like the avatar's next time.
    restsSince_ = Root->PlaceVersion();
}

// -- Up again ----------------------------------------------------------------------------------------------------------------

constexpr float RiseTime = 0.35f; // from how it lay into the animation

void SugarRBModule::CloseRagdoll() {
    if (!std::exchange(inRagDoll, false) || limbs_.empty())
        return;
    KeepBones();
    // From the end, so that a joint goes before the body it refers to. At once, so that no body
    // still holds a bone when GetUp moves it.
    for (; !added_.empty(); added_.pop_back())
        DestroyNow(added_.back());
    for (const auto& shape : std::exchange(solid_, {}))
        if (shape)
            shape->SetTrigger(false);
    if (Rigid)
        Rigid->SetKinematic(false);
    GetUp();
    // Only now, since GetUp still reads the bones and their kept places.
    limbs_.clear();
}

void SugarRBModule::GetUp() {
    const Node& spine = *Find("Spine_01")->node;
    const bool isOnBack = spine.Forward().y > 0;
    // From its back it rises facing where its feet point, from its belly where its head points.
    Vector3 ahead = isOnBack ? -spine.Up() : spine.Up();
    ahead.y = 0;

    hips_ = limbs_.front().node;
    hipsPosition_ = limbs_.front().position;
    // Read before the avatar turns, which would carry the hips along.
    const Vector3 place = hips_->Position();
    const Quaternion turned = hips_->Rotation();
    // A spine steeper than about 60 degrees gives no clear direction, so the avatar keeps its own.
    if (Rigid && ahead.Length() > 0.5f)
        ThisNode().SetRotation(Quaternion::LookAlong(ahead));
    // Kept relative to the turned avatar, so that Rise still fits if the avatar moves meanwhile.
    layAt_ = ThisNode().PointToLocal(place);
    layTurned_ = ThisNode().Rotation().Inverse() * turned;
    // Limp bones may have shifted, and lay_ keeps only rotations.
    for (const Limb& limb : limbs_)
        limb.node->SetLocalPosition(limb.position);
    Root->SetLocalPosition(rootPosition_);
    Root->SetLocalRotation(rootRotation_);
    if (!animator_)
        return;
    lay_.clear();
    for (const auto& bone : animator_->GetFigure().All())
        if (bone != Root)
            lay_.push_back({bone, bone->LocalRotation()});
    rising_ = RiseTime;
    animator_->SetEnabled(true);
    if (const char* clip = isOnBack ? "race_rise" : "race_getup"; animator_->HasState(clip))
        animator_->Play(clip);
}

// The animation has put all bones in their places just now.
void SugarRBModule::Rise() {
    // The share of the lying pose falls from 1 to 0: with 0.175 seconds left it is half.
    const float part = std::clamp(rising_ / RiseTime, 0.f, 1.f);
    rising_ -= Clock::FrameTime();
    // Also done in the last frame, so that the hips end exactly at their kept place.
    hips_->SetLocalPosition(hipsPosition_);
    if (rising_ <= 0)
        return;
    hips_->SetPosition(Vector3::Lerp(hips_->Position(), ThisNode().PointToWorld(layAt_), part));
    hips_->SetRotation(
        Quaternion::Slerp(hips_->Rotation(), ThisNode().Rotation() * layTurned_, part));
    for (const auto& [bone, rotation] : lay_)
        if (bone)
            bone->SetLocalRotation(Quaternion::Slerp(bone->LocalRotation(), rotation, part));
}
