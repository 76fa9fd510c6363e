// WheelChairController: a wheelchair, whose small front wheels turn as the driven ones do.
#pragma once

#include "vehicles/cars/CarController.h"

namespace Car {

class WheelChairController final : public CarController {
    DESCRIBED(WheelChairController)

protected:
    void Created() override;
    void HandleMotor() override;
};

} // namespace Car
