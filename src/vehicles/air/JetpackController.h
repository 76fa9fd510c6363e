// JetpackController: flies where the camera looks, up while the power is held and down while it isn't.
#pragma once

#include "vehicles/VehicleBase.h"

namespace Jetpack {

class JetpackController : public Vehicle::VehicleBase {
    DESCRIBED(JetpackController)

    void SetMove(float x, float y); // the way it faces, seen from the camera

protected:
    void FirstRun() override;
    void FixedStep() override;

    float forwardForce = 1;            // the speed, for each unit of mass
    float upForce = 1, downForce = -1; // what the speed upwards gains and loses in a second
    float flyHeight = 60;              // no higher, in the world

private:
    void RotateProcess();
    void MoveProcess();

    Vector3 rotateAngle = Vector3::Forward; // where it faces
    float vMove = 0;                        // upwards
};

} // namespace Jetpack
