#include "vehicles/VehicleManager.h"

namespace Vehicle {

DESCRIBE(VehicleManager, Singleton<VehicleManager>)

void VehicleManager::PlayerClearVehicle(int) { NotYetBuilt(); }

} // namespace Vehicle
