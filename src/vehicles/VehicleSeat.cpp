/*
 * Tells VehicleManager when the user's own avatar is at a seat's trigger or leaves it, with the
 * index that InitCont has stored; contacts of others are ignored.
 */
#include "vehicles/VehicleSeat.h"

#include "player/PlayerController.h"
#include "vehicles/VehicleManager.h"

namespace Vehicle {

DESCRIBE(VehicleSeatBase, Behaviour)

void VehicleSeatBase::InitCont(const Ref<VehicleBase>& vehicle, int seatIndex) {
    mVehicle = vehicle;
    mSeatIndex = seatIndex;
}

static bool IsUser(const Ref<engine::Collider>& other) {
    auto player = other->Get<Player>();
    return player && player == OwnPlayer();
}

void VehicleSeatBase::OnTriggerEnter(const Ref<engine::Collider>& other) { OnTriggerStay(other); }
// Runs for as long as the contact lasts, so an offer made on land is withdrawn once the user
// swims, and comes back when they stop.
void VehicleSeatBase::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    auto manager = VehicleManager::GetInstance();
    if (OwnPlayer()->isswimming)
        manager->PlayerTriggerExitVehicleSeat(mSeatIndex, &ThisNode());
    else
        manager->PlayerTriggerEnterVehicleSeat(mSeatIndex, &ThisNode());
}
void VehicleSeatBase::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        VehicleManager::GetInstance()->PlayerTriggerExitVehicleSeat(mSeatIndex, &ThisNode());
}

} // namespace Vehicle
