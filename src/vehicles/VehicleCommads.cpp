/*
 * Hands the game server's ride messages on to VehicleManager and keeps nothing itself.
 */
#include "vehicles/VehicleCommads.h"

#include "vehicles/VehicleManager.h"

DESCRIBE(RoomVehicleRideResponseCommad, ICommads)
DESCRIBE(RoomVehicleRidePushCommad, ICommads)

using Vehicle::VehicleManager;

void RoomVehicleRideResponseCommad::Handle(const Protos::RoomVehicleRideResponse& response) {
    // An answer without a Result counts as code 0.
    int code = response.Result ? int(response.Result->Code) : 0;
    VehicleManager::GetInstance()->PlayerVehicleResponse(code, response.VehicleId);
}

void RoomVehicleRidePushCommad::Handle(const Protos::RoomVehicleRidePush& push) {
    VehicleManager::GetInstance()->SyncVehiclePush(push);
}
