// HotAirBalloonBase: a balloon, as its model and the vehicles' table have it.
#pragma once

#include "vehicles/air/HotAirBalloonController.h"

namespace HotAirBalloon {

class HotAirBalloonBase final : public HotAirBalloonController {
    DESCRIBED(HotAirBalloonBase)

    void InitDataConfig(const std::string& modelId) override;

protected:
    void Created() override;
};

} // namespace HotAirBalloon
