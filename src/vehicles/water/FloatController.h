// FloatController: a vehicle that floats on the water below it.
#pragma once

#include "vehicles/VehicleBase.h"
#include "vehicles/water/Buoyancy.h"

namespace Float {

class FloatController : public Vehicle::VehicleBase, protected Buoyancy {
    DESCRIBED(FloatController)

protected:
    void FirstRun() override;
    void FixedStep() override;

    List<Ref<Node>> points;
    bool m_UnderWater = false;   // every point is
    std::optional<float> water_; // its height in this step
};

} // namespace Float
