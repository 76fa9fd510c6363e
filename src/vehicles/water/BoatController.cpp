#include "vehicles/water/BoatController.h"

#include "ui/dialogs/UniversalHnit.h"

#include <cmath>

namespace Float {

DESCRIBE(BoatController, FloatController)

constexpr float PhysicTick = 0.015f; // what the forces of the table are times

void BoatController::FirstRun() {
    FloatController::FirstRun();
    if (m_BowenPos)
        m_BowenOffset = m_BowenPos->LocalPosition();
}

void BoatController::FixedStep() {
    FloatController::FixedStep();
    if (!IsDrivenHere())
        return;
    if (!m_UnderWater || !IsKeelInWater()) {
        if (mPowerInput != 0)
            SlideIntoWater();
        else
            isTold_ = false;
        return;
    }
    BrakeJupde();
    MotorInput();
    SteerInput();
}

void BoatController::PerFrame() {
    FloatController::PerFrame();
    if (VehicleState() > Parked)
        UpdateBowenPos();
}

// By the boat's own height: its floating points count from far above the water, even on a pier.
bool BoatController::IsKeelInWater() const {
    constexpr float leaps = 0.3f;
    return ThisNode().Position().y < *water_ + leaps;
}

// Pushes the boat towards water. Where it is stuck it hops, as the edge between two things may hold its bow.
void BoatController::SlideIntoWater() {
    constexpr float still = 0.05f, hop = 3;
    const auto way = WayIntoWater();
    if (!way && !std::exchange(isTold_, true))
        Toast("附近没有能行船的水域");
    if (!way || *way == Vector3())
        return;
    const bool isHeld = mRigid->Velocity().Length() < still;
    ComeOff((*way + Vector3::Up * (isHeld ? hop : 0)) * std::abs(mPowerInput));
}

std::optional<Vector3> BoatController::WayIntoWater() const {
    const Vector3 ahead = ThisNode().Forward() * std::copysign(1.f, mPowerInput),
                  right = ThisNode().Right();
    for (float far : {4.f, 8.f})                           // a fast boat lands well above the water
        for (Vector3 way : {ahead, -ahead, right, -right}) // along a bank both ends may lie on land
            if (IsWaterAt(ThisNode().Position() + way * far))
                return way == -ahead ? Vector3() : way;
    return std::nullopt;
}

bool BoatController::IsWaterAt(Vector3 place) const {
    constexpr float highest = 10, deepest = 20; // a bank may be steep
    const auto water = WaterHeight(place);
    const auto ground = GroundBelow(place + Vector3::Up * highest, highest + deepest, mRigid.Get());
    return water && (!ground || *ground < *water);
}

void BoatController::BrakeJupde() {
    constexpr float still = 0.01f, ahead = 0.1f;
    Vector3 velocity = mRigid->Velocity();
    float way = Vector3::Dot(ThisNode().Forward(), velocity.Normalised());
    mBrakeInput = velocity.Length() > still &&
                  ((way > ahead && mPowerInput < 0) || (way < -ahead && mPowerInput > 0));
}

void BoatController::MotorInput() {
    const auto& motor = mPowerInput > 0 ? m_MotorPos : m_FrontMotorPos;
    float power = mPowerInput > 0 ? mPowerInput : mPowerInput * -0.5f;
    if (motor && power != 0)
        mRigid->AddForceAt(motor->Forward() * (m_MaxMotor * mRigid->mass * PhysicTick * power),
                           motor->Position());
}

void BoatController::SteerInput() {
    constexpr float slowest = 1, turning = 0.5f; // metres a second, with the stick all the way
    if (!m_MotorPos || mRigid->Velocity().Length() < slowest)
        return;
    const Vector3 right = ThisNode().Right(),
                  push = right * (m_SteerSpeed * mRigid->mass * PhysicTick * mHorizontalInput);
    mRigid->AddForceAt(-push, m_MotorPos->Position());
    if (!m_FrontMotorPos)
        return;
    const Vector3 bow = m_FrontMotorPos->Position();
    const float swing = Vector3::Dot(right, mRigid->VelocityAt(bow) - mRigid->Velocity());
    if (swing * mHorizontalInput < turning * mHorizontalInput * mHorizontalInput)
        // Pushed at the bow, as a bank may leave the stern no room to swing out.
        mRigid->AddForceAt(push, bow);
}

// The ripple stays on the water while the boat dips, and never goes below its own place.
void BoatController::UpdateBowenPos() {
    auto water = m_BowenPos ? WaterHeight() : std::nullopt;
    if (!water)
        return;
    float depth = *water - m_BowenPos->Parent()->PointToWorld(m_BowenOffset).y;
    m_BowenPos->SetLocalPosition(m_BowenOffset + Vector3::Up * std::max(depth, 0.f));
}

} // namespace Float
