/*
 * Drives the animator of somebody who has a placed gun, and keeps their state and bloom. Moves,
 * jumps and loading set the fields first and then call UpdataSyncAnimatorState, which is empty
 * here and lets a subclass pass them on. The pose with a gun lives in a FpsPersonIKController, the
 * gun in the hand is a copy that this makes and puts away, and both go when this is destroyed.
 */
#include "player/guns/FpsAnimatorController.h"

#include "engine/animation/Animator.h"
#include "player/Player.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/FpsPersonIKController.h"
#include "player/guns/FpsWeaponController.h"

#include <algorithm>

namespace FpsController {

DESCRIBE(FpsAnimatorController, Behaviour)

// -- Its life --------------------------------------------------------------------------------------------------------

void FpsAnimatorController::Created() {
    role_ = Get<RoleBase>();
    getAnimator = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
}
void FpsAnimatorController::Destroyed() {
    PutCopyAway();
    SetEnableFps(false);
}

void FpsAnimatorController::SetEnableFps(bool state) {
    // Having the controller is the state itself, so a repeated call does nothing. If Begin gives
    // none, the state stays off and a later call tries again.
    if (state == bool(m_fpsPersonIKController))
        return;
    if (!state)
        return std::exchange(m_fpsPersonIKController, {})->End();
    getAnimator = ThisNode().GetBelow<engine::Animator>(Inactive::Include); // of their present body
    m_fpsPersonIKController = FpsPersonIKController::Begin(getAnimator);
    if (!m_fpsPersonIKController)
        return;
    m_fpsPersonIKController->SetMianPlayer(role_.Is<Player>());
    m_fpsPersonIKController->SetArms(true);
}

void FpsAnimatorController::TakeCopy() {
    // The earlier copy goes even if the new gun turns out to have no data.
    PutCopyAway();
    if (fpSControllerComponent && fpSControllerComponent->data)
        fpsWeaponController = FpsWeaponController::Make(fpSControllerComponent, role_);
}
void FpsAnimatorController::PutCopyAway() {
    if (auto copy = std::exchange(fpsWeaponController, {}))
        copy->FpsExit();
}

// -- Moves -----------------------------------------------------------------------------------------------------------

void FpsAnimatorController::AmimatorExcuse(Vector2 dir) {
    constexpr float Pace = 3.6f;
    float length = dir.Length();
    ismove = length > 1e-5f;
    if (!ismove)
        return AmimatorExcuse();
    // A half tilt of 0.5 gives 1.8; the corner (1, 1) has length 1.41 and is held to 3.6, though
    // it counts as a run below.
    currentSpeed = Pace * std::min(1.f, length);
    if (getAnimator) {
        getAnimator->SetBool("normalWalk", length <= 1);
        getAnimator->SetBool("normalRun", length > 1);
        // Only the direction goes to the animator: (0.3, 0.4) has length 0.5 and gives (0.6, 0.8).
        // The test above keeps the length from being 0 here.
        getAnimator->SetFloat("FpsX", dir.x / length);
        getAnimator->SetFloat("FpsY", dir.y / length);
    }
    UpdataSyncAnimatorState();
}

void FpsAnimatorController::AmimatorExcuse() {
    ismove = false;
    currentSpeed = 0;
    if (getAnimator) {
        getAnimator->SetBool("normalWalk", false);
        getAnimator->SetBool("normalRun", false);
    }
    UpdataSyncAnimatorState();
}

void FpsAnimatorController::PlayArms(const std::string& state) {
    constexpr int Arms = 1;
    if (getAnimator && getAnimator->HasState(state, Arms))
        getAnimator->Play(state, Arms);
}

void FpsAnimatorController::JumpAnimator(bool state) {
    isjump = state;
    UpdataSyncAnimatorState();
}

void FpsAnimatorController::ChangeBulletAnimator(bool state) {
    // The clip starts only on the change to loading, so a state that is told again doesn't start
    // it over.
    if (state && !isChangeBullet)
        PlayArms("reload");
    isChangeBullet = state;
    UpdataSyncAnimatorState();
}

// Too many hits make somebody laugh; then they are fresh again.
void FpsAnimatorController::FpsHarm(float harmValue) {
    // Harm of 0, below 0 or NaN is ignored. A bloom below 0 means that they are laughing, and no
    // more harm counts until GetUp.
    if (!(harmValue > 0) || bloom < 0)
        return;
    bloom -= harmValue;
    // Exactly 0 still holds: two hits of 50 leave 0, and it takes one more to get below.
    if (bloom >= 0)
        return;
    if (!ThisNode().IsActive()) // hidden, so nobody sees them laugh
        return GetUp();
    if (getAnimator)
        getAnimator->SetBool("FpsDie", true);
    StartRoutine(IEGetUp());
}
Routine FpsAnimatorController::IEGetUp() {
    co_await Seconds(1.5f);
    GetUp();
}
void FpsAnimatorController::GetUp() {
    // Does nothing unless they laugh, so the routine and a subclass that is enabled may both call
    // it.
    if (bloom >= 0)
        return;
    bloom = 100;
    if (getAnimator)
        getAnimator->SetBool("FpsDie", false);
}

} // namespace FpsController
