// VehicleManager: the vehicles of a room, and what the user does with them.
#pragma once

#include "core/Singleton.h"

namespace Vehicle {

class VehicleManager final : public Singleton<VehicleManager> {
    DESCRIBED(VehicleManager)

    // Takes the user out of any vehicle and removes the user's own: 0 asked for, 1 left the room.
    void PlayerClearVehicle(int type);
};

} // namespace Vehicle
