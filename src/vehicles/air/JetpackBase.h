// JetpackBase: a jetpack, as its model and the vehicles' table have it.
#pragma once

#include "vehicles/air/JetpackController.h"

namespace Jetpack {

class JetpackBase final : public JetpackController {
    DESCRIBED(JetpackBase)

    void InitDataConfig(const std::string& modelId) override; // only the first one's counts

protected:
    void Created() override;
};

} // namespace Jetpack
