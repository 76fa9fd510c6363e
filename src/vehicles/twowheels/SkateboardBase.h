// SkateboardBase: a skateboard, on which one stands.
#pragma once

#include "vehicles/twowheels/TWVController.h"

namespace TwoWheelVehicle {

class SkateboardBase final : public TWVController {
    DESCRIBED(SkateboardBase)

    void InitDataConfig(const std::string& modelId) override;

protected:
    void Created() override;
};

} // namespace TwoWheelVehicle
