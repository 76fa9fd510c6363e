/*
 * Each fixed step reads the water's height, lets the points lift the body and notes whether all of
 * them are in the water.
 */
#include "vehicles/water/FloatController.h"

namespace Float {

DESCRIBE(FloatController, Vehicle::VehicleBase)

void FloatController::FirstRun() {
    if (!mRigid || points.empty())
        return;
    BalanceOn(*mRigid, points);
    mRigid->mass = mRigMass;
    Drop();
}

void FloatController::FixedStep() {
    constexpr float still = 0.01f;
    // Cleared before the early return, or a body turned kinematic would keep the answer of an
    // earlier step.
    m_UnderWater = false;
    if (!mRigid || mRigid->IsKinematic() || points.empty())
        return;
    water_ = WaterHeight();
    // Without a water height no point counts, so while this is true water_ holds a value and may
    // be dereferenced.
    m_UnderWater = UpdateFloat(*mRigid, points, water_) == int(points.size());
    Settle(mRigid->Velocity().Length() < still);
}

} // namespace Float
