/*
 * Created sets a boat up in one go: it finds the nodes by name, then takes the numbers from the
 * table. AirDrag is set before InitDataConfig, so that a row can still replace it.
 */
#include "vehicles/water/BoatBase.h"

namespace Float {

DESCRIBE(BoatBase, BoatController)

using Vehicle::Number;

void BoatBase::Created() {
    BoatController::Created();
    mVehicleType = Vehicle::VehicleType::waterVehicle;
    mVehicleKingType = Vehicle::VehicleKingType::Boat;
    AirDrag = 0.1f;
    // Without this node points stays empty, and FloatController then skips both its first run and
    // its steps.
    if (auto floats = ThisNode().Find("FloatPoint"))
        points.assign(floats->Children().begin(), floats->Children().end());
    m_MotorPos = ThisNode().Find("MotorPos");
    m_FrontMotorPos = ThisNode().Find("FrontMotorPos");
    m_BowenPos = ThisNode().Find("BowenOffset");
    InitCollider({});
    InitDataConfig("9988");
}

void BoatBase::InitDataConfig(const std::string& modelId) {
    auto row = ReadRow<Vehicle::VehicleBoat>(modelId);
    if (!row)
        return;
    m_MaxMotor = Number(row->m_MaxMotor, m_MaxMotor);
    // UpdateFloat divides by this, so a result of 0 or less is raised to 0.01.
    m_FloatThreshold = std::max(Number(row->m_FloatThreshold, m_FloatThreshold), 0.01f);
    m_WaterDensity = Number(row->m_WaterDensity, m_WaterDensity);
    m_DownForce = Number(row->m_DownForce, m_DownForce);
    UnderWaterDrag = Number(row->UnderWaterDrag, UnderWaterDrag);
    UnderWaterAngularDrag = Number(row->UnderWaterAngularDrag, UnderWaterAngularDrag);
    AirDrag = Number(row->AirDrag, AirDrag);
    AirAngularDrag = Number(row->AirAngularDrag, AirAngularDrag);
    m_SteerSpeed = Number(row->m_SteerSpeed, m_SteerSpeed);
}

} // namespace Float
