// VehicleManager: the vehicles of a room, and what the user does with them.
#pragma once

#include "core/Singleton.h"

namespace Vehicle {

class VehicleManager final : public Singleton<VehicleManager> {
    DESCRIBED(VehicleManager)

    void PlayerEnterVehicle();        // takes the seat beside which the user's avatar stands
    void PlayerExitVehicle(int type); // 2: asked for by the user
    // Takes the user out of any vehicle and removes the user's own: 0 asked for, 1 left the room.
    void PlayerClearVehicle(int type);
    // Beside the user, as their own.
    void PlayerCreateVehicleJupde(const std::string& vehicleName,
                                  const std::string& vehicle_model_id);
    bool GetHasCreateVehicle(const std::string& vehicleName) const; // that is the user's own
    // `action` runs once it has been asked for. The vehicle goes when the user gets off.
    void PlayerTestDriveVehicle(const std::string& vehicleName, const std::string& vehicle_model_id,
                                const Callback<>& action);
};

} // namespace Vehicle
