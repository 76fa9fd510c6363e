/*
 * In each fixed step a slipping wheel lays one more mark, and what AddSkidMark returned for the
 * last one goes into the next call; a step without slip resets that to -1.
 */
#include "vehicles/twowheels/TWVWheelSkidmarks.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "vehicles/twowheels/TWVSkidmarks.h"

#include <cmath>

namespace TwoWheelVehicle {

DESCRIBE(TWVWheelSkidmarks, Behaviour)

void TWVWheelSkidmarks::FixedStep() {
    constexpr float forwardSlip = 0.5f, slowest = 1;
    if (!skidmarks || !vehicleRigid)
        return;
    const auto& touch = Get<engine::Wheel>()->Ground();
    float aside = touch ? std::abs(touch->sidewaysSlip) : 0;
    float ahead = touch ? std::abs(touch->forwardSlip) : 0;
    Vector3 velocity = vehicleRigid->Velocity();
    // In the air both slips are 0, so with startSlipValue at 0 or more this is false, and touch is
    // read below only while there is contact.
    bool slips = (ahead > forwardSlip || aside > startSlipValue) && velocity.Length() > slowest;
    lastSkidmark =
        slips ? skidmarks->AddSkidMark(touch->point + velocity * (2 * Clock::FixedStep),
                                       touch->normal, ahead / 2.5f + aside / 2, lastSkidmark)
              : -1;
}

} // namespace TwoWheelVehicle
