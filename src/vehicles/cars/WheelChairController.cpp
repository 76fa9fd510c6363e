/*
 * Drives as a car does but shows the front wheels with the rotation of the first back wheel. Their
 * bodies still steer; only the look differs.
 */
#include "vehicles/cars/WheelChairController.h"

namespace Car {

DESCRIBE(WheelChairController, CarController)

void WheelChairController::Created() {
    CarController::Created();
    mRigMass = 2000;
    mLandInWaterY = 0.5f;
    hasTurningWheels = false;
    mVehicleKingType = Vehicle::VehicleKingType::Car;
    InitWheel();
    InitCollider(mCarAllWheel);
    InitDataConfig("9989");
}

void WheelChairController::HandleMotor() {
    // Must come first: it places all the wheels, and the loop below then overwrites the rotation
    // of the front ones.
    CarController::HandleMotor();
    if (mPowerWheel.empty())
        return;
    Quaternion rolled = mPowerWheel.front().mWheelTransform->Rotation();
    for (const auto& wheel : mSteeringWheel)
        UpdateSingleWheel(wheel, rolled);
}

} // namespace Car
