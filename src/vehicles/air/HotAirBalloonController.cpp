/*
 * Flies the balloon by forces on its body, once for each physics step while it is driven here. The
 * driver's throttle moves enginePower between 0.8 and 1.2, and that power decides whether the
 * burner lifts or has to recover first. A falling balloon is carried by most of its weight, so it
 * sinks gently. An undriven one is watched for going under water and is then put back where it
 * started.
 */
#include "vehicles/air/HotAirBalloonController.h"

#include "engine/physics/Physics.h"
#include "engine/scene/Tween.h"

namespace HotAirBalloon {

DESCRIBE(HotAirBalloonController, Vehicle::VehicleBase)

constexpr float Least = 0.8f, Most = 1.2f; // of its power

void HotAirBalloonController::FirstRun() {
    originalPosition = ThisNode().Position();
    originalRotation = ThisNode().Angles();
    if (!mRigid)
        return;
    mRigid->mass = mRigMass;
    mRigid->drag = mRigDrag;
    Drop();
}

void HotAirBalloonController::FixedStep() {
    if (!mRigid)
        return;
    constexpr float still = 0.01f;
    if (!IsDrivenHere()) {
        // PlaneReset leaves the body kinematic, and such a balloon is not checked again.
        if (!mRigid->IsKinematic())
            CalculateAltitude();
        return Settle(mRigid->Velocity().Length() < still);
    }
    Move(mPowerInput);
    SetFxShow(mPowerInput > 0);
}

// The order matters: whether it rises is settled before Engine restores the power, so the step
// that brings it back to 1 gives no lift yet.
void HotAirBalloonController::Move(float throttle) {
    // After it sank, its power comes back first.
    const bool rises = throttle > 0 && enginePower >= 1;
    if (enginePower >= Least) {
        LimitVelocity();
        Inputs(throttle);
        // Keeps the heading and drops tilt and roll.
        mRigid->TurnTo(Quaternion::FromAngles({0, ThisNode().Angles().y, 0}));
        mRigid->SetSpin({});
    }
    Engine(throttle);
    if (rises)
        Acceleration();
    StabilizeVerticalVelocity();
}

// Works in the balloon's own axes, as the sideways and forward limits differ. With the defaults
// (7, 1.5, -3) becomes (5, 1, -2). Falling speed isn't limited here.
void HotAirBalloonController::LimitVelocity() {
    Quaternion rotation = mRigid->Rotation();
    Vector3 velocity = rotation.Inverse() * mRigid->Velocity();
    mRigid->SetVelocity(rotation * Vector3(std::clamp(velocity.x, -maxVelocity, maxVelocity),
                                           std::min(velocity.y, maxUpVelocity),
                                           std::clamp(velocity.z, -maxZVelocity, maxZVelocity)));
}

// Moves the power by no more than smoothAddPower times the step. At a step of 0.02 s and the
// default 10 that is 0.2, so one step takes it from 1 to 1.2.
void HotAirBalloonController::Inputs(float throttle) {
    float most = smoothAddPower * Clock::FixedStep;
    auto go = [&](float power) { enginePower += std::clamp(power - enginePower, -most, most); };
    if (enginePower >= 1)
        go(throttle > 0 ? Most : 1);
    if (throttle < 0)
        go(Least);
}

// Below 1 the power returns at engineAcceleration per second unless the driver pushes down: from
// 0.8 with the default 1 it takes 0.2 s.
void HotAirBalloonController::Engine(float throttle) {
    if (enginePower < 1 && throttle >= 0)
        enginePower = std::min(enginePower + engineAcceleration * Clock::FixedStep, 1.f);
}

void HotAirBalloonController::Acceleration() {
    float force = engineForce * enginePower, aside = force * forwardenginePower;
    // Above the greatest height only the lift goes; the balloon can still drift.
    float up = ThisNode().Position().y <= mMaxHight ? force : 0;
    mRigid->AddForce(mRigid->Rotation() *
                     Vector3(aside * mHorizontalInput, up, aside * mVerticalInput));
}

void HotAirBalloonController::StabilizeVerticalVelocity() {
    if (mRigid->Velocity().y >= 0)
        return;
    // With the default 0.95 only a twentieth of its weight is left to pull it down.
    float carried = downenginePower * mRigid->mass * engine::Physics::Gravity().Length();
    float aside = carried * forwardenginePower;
    mRigid->AddForce(mRigid->Rotation() *
                     Vector3(aside * mHorizontalInput, carried, aside * mVerticalInput));
}

// -- Nobody is in it, and it goes under --------------------------------------------------------------------------------

void HotAirBalloonController::CalculateAltitude() {
    // With water at 10, the balloon is put back once it is below 8.5.
    constexpr float depth = 1.5f;
    auto water = WaterHeight();
    if (water && ThisNode().Position().y < *water - depth)
        PlaneReset();
}

// Goes back to its place and hangs there without falling: placed over water, it would go under again.
void HotAirBalloonController::PlaneReset() {
    SetFxShow(false);
    mRigid->SetKinematic(true);
    PutAt(originalPosition, originalRotation);
    Ref<Node> balloon = &ThisNode();
    balloon->SetActive(false);
    engine::CallLater(balloon, 1, [balloon] { balloon->SetActive(true); });
}

} // namespace HotAirBalloon
