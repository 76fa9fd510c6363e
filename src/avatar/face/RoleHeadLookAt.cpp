/*
 * Looking runs in two steps: PerFrame fades weight and lets localTarget glide after the wanted
 * point, then the animator's solving step calls Solve, which passes both to LookAt. SetTarget,
 * StandOn and SetOffset only record what is wanted, so a change shows gradually. Solve notes the
 * eye rotations in turned_ before it turns the eyes, and puts them back at its next run. The small
 * moves are independent of this and need canChangeAni.
 */
#include "avatar/face/RoleHeadLookAt.h"

#include "engine/animation/Animator.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(RoleHeadLookAt, Behaviour, FIELDS(headWeight, eyeWeight, clampWeight, interval))

void RoleHeadLookAt::Created() {
    animator = Get<engine::Animator>();
    if (animator)
        animator->solving.Add({this, &RoleHeadLookAt::Solve});
    localTarget = Ahead();
}

// A point at the height of the eyes.
Vector3 RoleHeadLookAt::Ahead() const {
    auto head = animator ? animator->Bone(engine::HumanBone::Head) : nullptr;
    const Node& node = ThisNode();
    return (head ? head->Position() : node.Position() + Vector3{0, 1.5f, 0}) + node.Forward() * 2;
}

// Resets the offset and the stage flag too, so StandOn and SetOffset must set theirs after this
// call.
void RoleHeadLookAt::SetTarget(const Ref<Node>& newTarget) {
    target = newTarget;
    offset = {};
    isLooking = bool(newTarget);
    isOnStage = false;
}

void RoleHeadLookAt::StandOn(const Node& stage) {
    SetEnabled(true);
    SetTarget(stage.Find("lookPoint"));
    isOnStage = true;
}

void RoleHeadLookAt::SetOffset(Vector3 newOffset) {
    SetTarget(nullptr);
    offset = newOffset;
    isLooking = newOffset != Vector3::Zero;
}

// On a stage nobody looks over their shoulder: who turns them wants to see them from there.
bool RoleHeadLookAt::SeesTarget() const {
    if (!isOnStage || !target)
        return isLooking;
    return Vector3::Dot(ThisNode().Forward(), target->Position() - ThisNode().Position()) > 0;
}

void RoleHeadLookAt::PerFrame() {
    float time = Clock::FrameTime();
    constexpr float Fade = 5, Follow = 5; // a second
    // At 0.02 seconds a frame, weight moves by 0.1. On a stage it stops at 0.6.
    weight = std::clamp(weight + (SeesTarget() ? Fade : -Fade) * time, 0.f, isOnStage ? 0.6f : 1.f);
    if (weight > 0) {
        // Without a target the point is straight ahead plus the offset, so a dropped target lets
        // the look glide back while it fades.
        Vector3 to = target ? target->Position() : Ahead() + ThisNode().Rotation() * offset;
        localTarget = Vector3::Lerp(localTarget, to, Follow * time);
    } else {
        // The next look then starts from straight ahead, not from where the last one ended.
        localTarget = Ahead();
    }
    if (!canChangeAni || !animator)
        return;
    if (Clock::SinceStart() - curTime > interval)
        ChangeAnime();
    else
        animator->SetFloat("playtime_daiji", float(Clock::SinceStart() - curTime));
}

void RoleHeadLookAt::Solve(int layer) {
    if (layer != 0)
        return;
    // Comes before the return below, so the eyes are also put back once the look has faded out.
    LookAhead();
    if (weight <= 0 || !IsRunning())
        return;
    for (auto eye : {engine::HumanBone::LeftEye, engine::HumanBone::RightEye})
        if (auto bone = animator->Bone(eye))
            turned_.push_back({bone, bone->LocalRotation()});
    animator->LookAt(localTarget, {weight, 0, headWeight, eyeWeight, clampWeight});
}

// Moves turn the head anew in each frame, but not the eyes: these would turn on from where they are, into the head.
void RoleHeadLookAt::LookAhead() {
    for (const Eye& eye : std::exchange(turned_, {}))
        if (eye.bone)
            eye.bone->SetLocalRotation(eye.ahead);
}

void RoleHeadLookAt::ChangeAnime() {
    curTime = Clock::SinceStart();
    if (!animator)
        return;
    animator->CrossFade("daiji" + ToText(GameTool::GetRandomInt(1, 4)), 0.5f);
    animator->SetFloat("playtime_daiji", 0);
}

void RoleHeadLookAt::SetCanChangeAni(bool on) {
    canChangeAni = on;
    if (on)
        ChangeAnime();
    else if (animator)
        animator->Play("idle");
}

void RoleHeadLookAt::Disabled() {
    if (std::exchange(canChangeAni, false) && animator)
        animator->Play("idle");
}
