/*
 * Sets up a jetpack from fixed values and then from its table row, which is read only for the id
 * kept in mConfigModel_id. Any other id leaves the settings unchanged.
 */
#include "vehicles/air/JetpackBase.h"

namespace Jetpack {

DESCRIBE(JetpackBase, JetpackController)

using Vehicle::Number;

void JetpackBase::Created() {
    JetpackController::Created();
    mLandInWaterY = 0.5f;
    mVehicleKingType = Vehicle::VehicleKingType::Jetpack;
    InitCollider({});
    // Must be set before the call below, which compares its argument with it.
    mConfigModel_id = "9015291";
    InitDataConfig(mConfigModel_id);
}

void JetpackBase::InitDataConfig(const std::string& modelId) {
    auto row = modelId == mConfigModel_id ? ReadRow<Vehicle::VehicleJetpack>(modelId) : nullptr;
    if (!row)
        return;
    forwardForce = Number(row->forwardForce, forwardForce);
    upForce = Number(row->upForce, upForce);
    downForce = Number(row->downForce, downForce);
    flyHeight = Number(row->flyHeight, flyHeight);
    // A height of 0 would stop the climb anywhere above the world's zero level, so it is taken as
    // not given.
    if (flyHeight == 0)
        flyHeight = 60;
}

} // namespace Jetpack
