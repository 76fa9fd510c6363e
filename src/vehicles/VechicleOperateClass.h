// VechicleOperateClass: which driving controls the user needs. OPEN_VechicleOperate_VIEW carries it.
#pragma once

#include "vehicles/VehicleKinds.h"

namespace Vehicle {

struct VechicleOperateClass {
    VehicleKingType type; // END: the user only comes along
    bool carHorn, carLight;
};

} // namespace Vehicle
