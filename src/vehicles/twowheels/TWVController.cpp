/*
 * Drives a two-wheeler by physics where its driver is on this client, and elsewhere shows it by
 * how its node is seen to move. FixedStep does the physics: Engine sets steering and torque,
 * ShiftGears and Skid read the wheels, and Braking has the last word on torque. PerFrame does the
 * picture: Watch measures speed and spin since the last frame, and Hum, Lean and WheelAlign work
 * from these. FindParts has to come before all of it.
 */
#include "vehicles/twowheels/TWVController.h"

#include "engine/physics/Physics.h"
#include "engine/physics/Wheel.h"

#include <cmath>

namespace TwoWheelVehicle {

DESCRIBE(TWVController, Vehicle::VehicleBase)

constexpr float Idle = 0.05f; // less power is none

// -- Setting up -----------------------------------------------------------------------------------------------------

void TWVController::FindParts() {
    // Throws when a wheel is missing, so the other methods use wheels and their nodes unchecked.
    // The chassis needs no check of its own, since the paths of the wheels lead through it.
    // Fender, handlebar and sounds may be absent.
    Node& node = ThisNode();
    auto part = [&](const std::string& name) {
        Part found;
        if (auto body = node.Find("Chassis/WheelColliders/" + name))
            found.wheel = body->Get<engine::Wheel>();
        found.seen = node.Find("Chassis/WheelTransforms/" + name);
        if (!found.wheel || !found.seen)
            throw Error("a vehicle lacks its " + name + ": " + node.Name());
        return found;
    };
    front_ = part("FrontWheel");
    rear_ = part("RearWheel");
    chassis = node.Find("Chassis");
    Fender = node.Find("Chassis/FrontWheelFender");
    SteeringHandlebar = node.Find("Chassis/SteeringMain");
    FindSounds();
}

// Moves the places of each seat under the chassis, the node that Lean tilts, so that riders tilt
// with it. Places already below it stay where they are. The loop ends at the first number without
// a seat.
void TWVController::LeanTogether() {
    for (unsigned i = 0; auto* seat = GetRoleIKPoint(i); ++i)
        for (const auto& place : {seat->mRolePoint, seat->mIK_Body, seat->mIK_LeftHand,
                                  seat->mIK_RightHand, seat->mIK_LefLeg, seat->mIK_RightLeg})
            if (place && !place->IsUnder(*chassis))
                place->SetParent(chassis);
}

void TWVController::FirstRun() {
    if (!mRigid)
        return;
    constexpr float mostSpin = 2;
    mRigid->mass = mRigMass;
    mRigid->mostSpin = mostSpin;
    // Physics may not roll the body, which two wheels in line would not hold up. The roll that is
    // seen is put on the chassis alone, in Lean.
    mRigid->freezes |= engine::RigidBody::FreezeTurnZ;
    if (auto centre = ThisNode().Find("COM"))
        mRigid->SetCentreOfMass(centre->LocalPosition());
    Drop();
}

// -- Driving --------------------------------------------------------------------------------------------------------

float TWVController::Speed() const { return mRigid ? mRigid->Velocity().Length() * 3.6f : 0; }

void TWVController::FixedStep() {
    constexpr float rolls = 0.3f;
    // The seen speed stands for the power here, and its sign tells ahead from back. Below 0.3 m/s
    // it counts as standing, so small corrections of the position do not turn the pedals.
    if (VehicleState() == DrivenElsewhere && std::abs(seenSpeed_) > rolls)
        Inputs_Horizontal(seenSpeed_);
    if (!mRigid || mRigid->IsKinematic())
        return;
    if (IsDrivenHere()) {
        Vector3 angles = ThisNode().Angles();
        // Upright again, as tilts of bends and slopes would add up.
        if (std::abs(engine::AngleBetween(0, angles.z)) > 0.1f)
            mRigid->TurnTo(Quaternion::FromAngles({angles.x, angles.y, 0}));
        if (mPowerInput != 0)
            Inputs_Horizontal(mPowerInput);
        Engine();
        ShiftGears();
        Skid();
    }
    // Comes after Engine, since it takes the torque away again while the brake is held. It also
    // runs when nobody drives here, to hold the vehicle.
    Braking();
    constexpr float still = 0.01f;
    Settle(mRigid->Velocity().Length() < still);
}

void TWVController::Engine() {
    // The faster, the less it turns.
    constexpr float atSpeed = 80, leastAngle = 5;
    float speed = Speed();
    // With a SteerAngle of 40 and full input, the wheel turns by 40 degrees at rest, 22.5 at 40
    // km/h and 5 at 80. The smaller of the two angles is taken so that a SteerAngle below 5 does
    // not grow with speed.
    front_.wheel->steerAngle =
        engine::Lerp(SteerAngle, std::min(leastAngle, SteerAngle), speed / atSpeed) *
        mHorizontalInput;
    float torque = speed > maxSpeed ? 0 : EngineTorque * mPowerInput;
    // During a change of gear the torque may fall but not rise above that of the step before.
    if (changingGear && torque > 0)
        torque = std::min(torque, rear_.wheel->motorTorque);
    rear_.wheel->motorTorque = torque;
}

void TWVController::Braking() {
    constexpr float brakeDrag = 5;
    float power = std::abs(mPowerInput), air = mRigid->Velocity().Length() / 100;
    brakingNow = mBrakeInput;
    float front = 0, rear = 0;
    if (!IsDrivenHere())
        front = rear = Brake / 25;
    else if (mBrakeInput) {
        // With Brake at 7500, full power ahead gives 7500 behind and 1500 in front, while power
        // backwards gives 300 on both.
        rear = mPowerInput < 0 ? Brake / 25 : Brake * power;
        front = mPowerInput < 0 ? rear : rear / 5;
    }
    if (mBrakeInput)
        front_.wheel->motorTorque = rear_.wheel->motorTorque = 0;
    front_.wheel->brakeTorque = front;
    rear_.wheel->brakeTorque = rear;
    // The air's part grows with speed: 0.2 at 20 m/s. Without power the drag is at least mRigDrag,
    // so that the vehicle rolls out.
    mRigid->drag = mBrakeInput ? brakeDrag : power > Idle ? air : std::max(air, mRigDrag);
}

// -- What is seen ---------------------------------------------------------------------------------------------------

void TWVController::PerFrame() {
    VehicleBase::PerFrame();
    // Comes first, as the calls below use the speed and spin that it measures.
    Watch();
    Hum();
    ShowDust();
    float& steered = front_.wheel->steerAngle;
    // Taken before the angle is overwritten below. When a parked vehicle's steering goes back to
    // 0, this frame is still drawn, and the handlebar is seen to straighten before the early
    // return sets in.
    const bool isStraight =
        steered == 0 && std::abs(horizontalLean) < 0.1f && std::abs(verticalLean) < 0.1f;
    if (!IsDrivenHere())
        steered = VehicleState() > Parked ? SteerAngle * mHorizontalInput : 0;
    if (!mRigid || (VehicleState() <= Parked && mRigid->IsKinematic() && isStraight))
        return;
    Lean();
    WheelAlign(front_);
    WheelAlign(rear_);
    Quaternion turned = chassis->Rotation() * Quaternion::FromAngles({0, steered, 0});
    for (const auto& part : {SteeringHandlebar, Fender})
        if (part)
            part->SetRotation(turned);
}

void TWVController::Watch() {
    const Node& node = ThisNode();
    const float time = std::max(Clock::FrameTime(), 0.001f);
    // The turn since the last frame, about the node's own axes. AngleBetween makes 359 degrees
    // into -1, so a small turn back is not taken for nearly a full round. A turn of 2 degrees in
    // 0.02 s gives about 1.75 radians a second.
    Vector3 turned = (seenTurned_.Inverse() * node.Rotation()).Angles();
    auto spin = [=](float angle) {
        return engine::AngleBetween(0, angle) * engine::DegreesToRadians / time;
    };
    seenSpin_ = {spin(turned.x), spin(turned.y), spin(turned.z)};
    seenSpeed_ = Vector3::Dot(node.Position() - seenAt_, node.Forward()) / time;
    seenAt_ = node.Position();
    seenTurned_ = node.Rotation();
}

// Works by the ground below, as wheels carry nothing while somebody else drives. Their client tells angles too seldom.
void TWVController::WheelAlign(Part& part) {
    static const int ground = engine::Physics::RayLayers &
                              ~engine::Layers::Mask({"player", "AIPlayer", "Bike", "VehicleRole"});
    const engine::Wheel& wheel = *part.wheel;
    const Node& node = wheel.ThisNode();
    float scale = ThisNode().LocalScale().y, length = (wheel.suspension + wheel.radius) * scale;
    Vector3 from = node.PointToWorld(wheel.centre), up = node.Up();
    auto hit =
        engine::Physics::CastRay(from, -up, length, ground, engine::Triggers::Skip, mRigid.Get());
    // With a suspension of 0.2, a radius of 0.3 and a scale of 1, the ray is 0.5 long. On a hit
    // the wheel's centre sits 0.3 above the ground; without one it hangs 0.2 below its mount.
    part.seen->SetPosition(hit ? hit->point + up * (wheel.radius * scale)
                               : from - up * (wheel.suspension * scale));
    // Degrees a second: one turn a minute is 360 / 60 = 6. From the seen speed, 3 m/s on a radius
    // of 0.3 is 10 radians, about 573 degrees.
    float turning = IsDrivenHere() ? wheel.TurnsPerMinute() * 6
                                   : seenSpeed_ / wheel.radius * engine::RadiansToDegrees;
    part.turned = engine::WrapAngle(part.turned + turning * Clock::FrameTime());
    part.seen->SetRotation(node.Rotation() *
                           Quaternion::FromAngles({part.turned, wheel.steerAngle, 0}));
}

void TWVController::Lean() {
    constexpr float mostPitch = 10, mostRoll = 50;
    float time = Clock::FrameTime();
    verticalLean =
        std::clamp(engine::Lerp(verticalLean, seenSpin_.x * chassisVerticalLean, 5 * time),
                   -mostPitch, mostPitch);
    // One radian a second at a lean of 10 aims at 10 degrees, and the sign changes when it goes
    // backwards. The blend below takes 6% of the difference in a frame of 0.02 s, which smooths
    // the jumps of a measured spin.
    float roll = seenSpin_.y * chassisHorizontalLean * (seenSpeed_ > 0 ? -1 : 1);
    horizontalLean = std::clamp(engine::Lerp(horizontalLean, roll, 3 * time), -mostRoll, mostRoll);
    chassis->SetLocalAngles({verticalLean, 0, horizontalLean});
}

} // namespace TwoWheelVehicle
