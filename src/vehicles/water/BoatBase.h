// BoatBase: a boat, as its model and the vehicles' table have it.
#pragma once

#include "vehicles/water/BoatController.h"

namespace Float {

class BoatBase final : public BoatController {
    DESCRIBED(BoatBase)

    void InitDataConfig(const std::string& modelId) override;

protected:
    void Created() override;
};

} // namespace Float
