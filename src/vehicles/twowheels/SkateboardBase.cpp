/*
 * Sets a two-wheeler up as a skateboard, with its own speed and lean, for which a row of data may
 * give other values.
 */
#include "vehicles/twowheels/SkateboardBase.h"

namespace TwoWheelVehicle {

DESCRIBE(SkateboardBase, TWVController)

void SkateboardBase::Created() {
    TWVController::Created();
    FindParts();
    // Set before InitDataConfig, as they would otherwise overwrite what the row gives.
    maxSpeed = 60;
    chassisHorizontalLean = 5;
    mLandInWaterY = 0.2f;
    mVehicleKingType = Vehicle::VehicleKingType::Skateboard;
    InitCollider({});
    LeanTogether();
    InitDataConfig("9991");
}

void SkateboardBase::InitDataConfig(const std::string& modelId) {
    if (auto row = ReadRow<Vehicle::VehicleSkateboard>(modelId))
        Take(*row);
}

} // namespace TwoWheelVehicle
