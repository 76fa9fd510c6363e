// HotAirBalloonController: rises while its burner is held, sinks slowly while it isn't, and drifts where the driver wants.
// It stays upright and never turns.
#pragma once

#include "vehicles/VehicleBase.h"

namespace HotAirBalloon {

class HotAirBalloonController : public Vehicle::VehicleBase {
    DESCRIBED(HotAirBalloonController)

protected:
    void FirstRun() override;
    void FixedStep() override;

    float engineAcceleration = 1; // how fast its power comes back to 1
    float smoothAddPower = 10;    // how fast its power follows the driver
    float enginePower = 1;        // from 0.8 to 1.2
    float downenginePower = 0.95f, forwardenginePower = 0.1f; // parts of the force
    float engineForce = 80000;
    float maxVelocity = 5, maxZVelocity = 2, maxUpVelocity = 1;
    float mMaxHight = 100; // it rises no higher, in the world

private:
    void Move(float throttle);
    void LimitVelocity();
    void Inputs(float throttle);
    void Engine(float throttle);
    void Acceleration();
    void StabilizeVerticalVelocity();
    void CalculateAltitude();
    void PlaneReset();

    Vector3 originalPosition, originalRotation; // where it was placed
};

} // namespace HotAirBalloon
