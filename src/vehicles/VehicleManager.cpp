#include "vehicles/VehicleManager.h"

namespace Vehicle {

DESCRIBE(VehicleManager, Singleton<VehicleManager>)

void VehicleManager::PlayerEnterVehicle() { NotYetBuilt(); }
void VehicleManager::PlayerExitVehicle(int) { NotYetBuilt(); }
void VehicleManager::PlayerClearVehicle(int) { NotYetBuilt(); }
void VehicleManager::PlayerCreateVehicleJupde(const std::string&, const std::string&) {
    NotYetBuilt();
}
bool VehicleManager::GetHasCreateVehicle(const std::string&) const { return NotYetBuilt(); }
void VehicleManager::PlayerTestDriveVehicle(const std::string&, const std::string&,
                                            const Callback<>&) {
    NotYetBuilt();
}

} // namespace Vehicle
