/*
 * Describes the records by the names of their fields and turns the text of such a field into a
 * number. Number gets one field of a row and the value to keep if the text yields none.
 */
#include "vehicles/VehicleRecords.h"

#include <cmath>

namespace Vehicle {

// The base lists no fields. Each kind below names all that its class declares, so a new field goes
// into both places.
DESCRIBE(VehicleClass, Record)
DESCRIBE(VehicleCar, VehicleClass,
         FIELDS(EngineTorque, SteerAngle, Brake, maxSpeed, mass, drag, WaterY, cameraShift, Carhorn,
                Carengine))
DESCRIBE(VehicleBike, VehicleClass,
         FIELDS(EngineTorque, SteerAngle, Brake, maxSpeed, mass, drag, WaterY, chassisVerticalLean,
                chassisHorizontalLean, cameraShift, Carhorn, Carengine))
DESCRIBE(VehicleSkateboard, VehicleClass,
         FIELDS(EngineTorque, SteerAngle, Brake, maxSpeed, mass, drag, WaterY, chassisVerticalLean,
                chassisHorizontalLean, cameraShift, Carhorn, Carengine))
DESCRIBE(VehicleBoat, VehicleClass,
         FIELDS(m_MaxMotor, m_FloatThreshold, m_WaterDensity, m_DownForce, UnderWaterDrag,
                UnderWaterAngularDrag, AirDrag, AirAngularDrag, FloatPower, m_MaxSteerAngle,
                m_SteerSpeed, mass, cameraShift, Carhorn, Carengine))
DESCRIBE(VehicleHotAirBalloon, VehicleClass,
         FIELDS(engineForce, engineAcceleration, engineDesacceleration, smoothAddPower, enginePower,
                downenginePower, forwardenginePower, maxVelocity, maxZVelocity, maxUpVelocity,
                turnSensitive, mLandInWaterY, mMaxHight, mass, drag, cameraShift, Carhorn,
                Carengine))
DESCRIBE(VehicleJetpack, VehicleClass,
         FIELDS(turnForce, forwardForce, upForce, downForce, rotateFactor, flyHeight, mass, WaterY,
                cameraShift, Carhorn, Carengine))

float Number(const std::string& text, float fallback) {
    // Without a bar, rfind gives npos and npos + 1 is 0, so the whole text is read: "6000" and
    // "label|6000" both give 6000.
    float number = engine::ToFloat(text.substr(text.rfind('|') + 1), fallback);
    // An infinite or NaN value would spread through later sums, so the fallback replaces it.
    return std::isfinite(number) ? number : fallback;
}

} // namespace Vehicle
