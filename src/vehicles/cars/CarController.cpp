/*
 * Drives a car through its wheel bodies and keeps the visible wheels in step with them. While it
 * is driven here, each physics step steers the front wheels, powers the back ones and brakes all
 * of them. While somebody else drives it, the visible wheels are turned from the way the car has
 * moved since the last frame. The steering wheel in the cabin follows the input whenever the state
 * is above Parked.
 */
#include "vehicles/cars/CarController.h"

#include "engine/physics/Wheel.h"

#include <algorithm>
#include <cmath>

namespace Car {

DESCRIBE(CarController, Vehicle::VehicleBase)

using Vehicle::Number;

// Pairs the visible wheels with their bodies by their place among the children, so both groups
// need the same order. A visible wheel without a body throws; spare bodies are ignored. A side
// that lacks either group gets no wheels.
void CarController::InitWheel() {
    auto add = [this](const std::string& side, std::vector<VehicleLandWheel>& wheels) {
        auto seen = ThisNode().Find("Wheels/WheelTransform" + side);
        auto bodies = ThisNode().Find("Wheels/WheelCollider" + side);
        for (std::size_t i = 0; seen && bodies && i < seen->Children().size(); ++i) {
            auto wheel = i < bodies->Children().size() ? bodies->Children()[i]->Get<engine::Wheel>()
                                                       : Ref<engine::Wheel>();
            if (!wheel)
                throw Error("a wheel lacks its body: " + mVehicleName);
            wheels.push_back({wheel, seen->Children()[i]});
            mCarAllWheel.push_back(seen->Children()[i]);
        }
    };
    add("Forward", mSteeringWheel);
    add("Back", mPowerWheel);
}

void CarController::InitDataConfig(const std::string& modelId) {
    auto row = ReadRow<Vehicle::VehicleCar>(modelId);
    if (!row)
        return;
    motorForce = Number(row->EngineTorque, motorForce);
    maxSteerAngle = Number(row->SteerAngle, maxSteerAngle);
    breakForce = Number(row->Brake, breakForce);
    maxSpeed = Number(row->maxSpeed, maxSpeed);
}

void CarController::FirstRun() {
    if (!mRigid)
        return;
    mRigid->mass = mRigMass;
    SetCentreOfMass();
    Drop();
}

// -- Driving --------------------------------------------------------------------------------------------------------

float CarController::Speed() const { return mRigid ? mRigid->Velocity().Length() * 3.6f : 0; }

void CarController::FixedStep() {
    if (!mRigid)
        return;
    if (IsDrivenHere())
        return Move();
    float speed = mRigid->Velocity().Length();
    Settle(mRigid->Velocity().y < 0.1f || speed < 1);
}

void CarController::PerFrame() {
    VehicleBase::PerFrame();
    const Node& node = ThisNode();
    // Taken in every state, so that when another driver takes over, the first way is one frame's
    // and not the whole distance since the last one.
    const Vector3 way = node.Position() - std::exchange(seenAt_, node.Position());
    if (VehicleState() == DrivenElsewhere)
        Roll(Vector3::Dot(way, node.Forward()));
    if (VehicleState() > Parked)
        CarFangXiangPanMove();
}

void CarController::Move() {
    HandleMotor();
    constexpr float idle = 0.05f;
    float speed = mRigid->Velocity().Length();
    bool isIdle = std::abs(mPowerInput) <= idle;
    // Under power the drag grows with the speed, 0.2 at 20 m/s; without it the body's own drag is
    // used.
    mRigid->drag = isIdle ? mRigDrag : speed / 100;
    // Holds a car that has nearly stopped, so it doesn't creep. This has to follow HandleMotor,
    // which sets the brakes to 0 when the driver isn't braking.
    if (isIdle && speed < 1)
        for (const auto* wheels : {&mSteeringWheel, &mPowerWheel})
            for (const auto& wheel : *wheels)
                wheel.mWheelCollider->brakeTorque = breakForce;
    if (!isIdle && !mBrakeInput && LiesOnItsBelly())
        ComeOff(ThisNode().Forward() * mPowerInput);
}

// Two wheels off the ground are enough, as a car stuck on an edge may still touch with the others.
bool CarController::LiesOnItsBelly() const {
    auto hangs = [](const auto& wheel) { return !wheel.mWheelCollider->Ground(); };
    const auto hanging =
        std::ranges::count_if(mSteeringWheel, hangs) + std::ranges::count_if(mPowerWheel, hangs);
    return hanging >= 2 && ThisNode().Up().y > 0; // a car on its roof doesn't count
}

// The angle and torques are set on the bodies first, then the visible wheels are placed by them.
// Braking also cuts the motor, so the two don't work against each other.
void CarController::HandleMotor() {
    float brake = mBrakeInput ? breakForce : 0;
    for (const auto& wheel : mSteeringWheel) {
        wheel.mWheelCollider->brakeTorque = brake;
        wheel.mWheelCollider->steerAngle = maxSteerAngle * mHorizontalInput;
        UpdateSingleWheel(wheel);
    }
    for (const auto& wheel : mPowerWheel) {
        wheel.mWheelCollider->brakeTorque = brake;
        wheel.mWheelCollider->motorTorque = mBrakeInput ? 0 : mPowerInput * motorForce;
        UpdateSingleWheel(wheel);
    }
}

// Places the visible wheel as its body stands and returns the rotation used. The other overload
// takes the rotation from the caller, for a wheel that should look different from its body.
Quaternion CarController::UpdateSingleWheel(const VehicleLandWheel& wheel) const {
    Quaternion rotation = wheel.mWheelCollider->WheelRotation();
    UpdateSingleWheel(wheel, rotation);
    return rotation;
}
void CarController::UpdateSingleWheel(const VehicleLandWheel& wheel, Quaternion rotation) const {
    wheel.mWheelTransform->SetPosition(wheel.mWheelCollider->WheelPosition());
    wheel.mWheelTransform->SetRotation(rotation);
}

// Turns the wheels by the way: the driver's client tells their angles too seldom.
void CarController::Roll(float way) {
    if (mPowerWheel.empty())
        return;
    float radius = mPowerWheel.front().mWheelCollider->radius;
    // The way divided by the radius is the angle in radians: 0.1 m on a wheel of 0.5 m gives 0.2,
    // about 11.5 degrees. Going backwards gives a negative way and turns them back.
    turned_ = engine::WrapAngle(turned_ + way / radius * engine::RadiansToDegrees);
    for (const auto* wheels : {&mSteeringWheel, &mPowerWheel}) {
        // The back wheels, and the front ones of a vehicle that doesn't show its steering, only
        // roll.
        float steered = wheels == &mSteeringWheel && hasTurningWheels ? maxSteerAngle : 0;
        for (const auto& wheel : *wheels)
            wheel.mWheelTransform->SetRotation(
                ThisNode().Rotation() *
                Quaternion::FromAngles({turned_, steered * mHorizontalInput, 0}));
    }
}

void CarController::CarFangXiangPanMove() {
    if (!mCarFangXiangPan)
        return;
    Vector3 angles = mCarFangXiangPan->LocalAngles();
    // Turns against the sign of the input: 1 with a maxSteerAngle of 25 gives -25 degrees. The
    // other two angles are kept, as they hold the wheel's slant.
    mCarFangXiangPan->SetLocalAngles({angles.x, angles.y, -mHorizontalInput * maxSteerAngle});
}

} // namespace Car
