#include "vehicles/VehicleManager.h"

#include "ui/dialogs/FeatureDoor.h"

namespace Vehicle {

DESCRIBE(VehicleManager, Singleton<VehicleManager>)

void VehicleManager::PlayerEnterVehicle() { FeatureDoor::NotYetBuilt(); }
void VehicleManager::PlayerExitVehicle(int) { FeatureDoor::NotYetBuilt(); }
void VehicleManager::PlayerClearVehicle(int) { NotYetBuilt(); }
void VehicleManager::PlayerCreateVehicleJupde(const std::string&, const std::string&) {
    FeatureDoor::NotYetBuilt();
}
bool VehicleManager::GetHasCreateVehicle(const std::string&) const { return NotYetBuilt(); }
void VehicleManager::PlayerTestDriveVehicle(const std::string&, const std::string&,
                                            const Callback<>&) {
    FeatureDoor::NotYetBuilt();
}

} // namespace Vehicle
