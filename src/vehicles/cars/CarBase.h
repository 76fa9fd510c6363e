// CarBase: a car, whose driver holds a steering wheel.
#pragma once

#include "vehicles/cars/CarController.h"

namespace Car {

class CarBase final : public CarController {
    DESCRIBED(CarBase)

protected:
    void Created() override;
};

} // namespace Car
