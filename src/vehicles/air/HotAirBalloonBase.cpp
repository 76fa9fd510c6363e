/*
 * Fills a balloon's settings in two steps: fixed values when it is created, then those of its
 * table row, which replace them where both set the same field. Without a row the defaults stand,
 * and the balloon flies with them.
 */
#include "vehicles/air/HotAirBalloonBase.h"

namespace HotAirBalloon {

DESCRIBE(HotAirBalloonBase, HotAirBalloonController)

using Vehicle::Number;

void HotAirBalloonBase::Created() {
    HotAirBalloonController::Created();
    mLandInWaterY = 0.5f;
    mVehicleKingType = Vehicle::VehicleKingType::HotAirBalloon;
    InitCollider({});
    InitDataConfig("9990");
}

void HotAirBalloonBase::InitDataConfig(const std::string& modelId) {
    auto row = ReadRow<Vehicle::VehicleHotAirBalloon>(modelId);
    if (!row)
        return;
    engineForce = Number(row->engineForce, engineForce);
    engineAcceleration = Number(row->engineAcceleration, engineAcceleration);
    smoothAddPower = Number(row->smoothAddPower, smoothAddPower);
    enginePower = Number(row->enginePower, enginePower);
    downenginePower = Number(row->downenginePower, downenginePower);
    forwardenginePower = Number(row->forwardenginePower, forwardenginePower);
    // LimitVelocity clamps between minus this and plus this, so a negative value would turn the
    // range round; -5 in the table becomes 5. maxUpVelocity is only an upper bound and keeps its
    // sign.
    maxVelocity = std::abs(Number(row->maxVelocity, maxVelocity));
    maxZVelocity = std::abs(Number(row->maxZVelocity, maxZVelocity));
    maxUpVelocity = Number(row->maxUpVelocity, maxUpVelocity);
    mLandInWaterY = Number(row->mLandInWaterY, mLandInWaterY);
    mMaxHight = Number(row->mMaxHight, mMaxHight);
}

} // namespace HotAirBalloon
