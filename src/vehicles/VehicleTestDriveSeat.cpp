#include "vehicles/VehicleTestDriveSeat.h"

#include "components/shopping/GeneralBuyComponent.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "vehicles/VehicleManager.h"

namespace Vehicle {

DESCRIBE(VehicleTestDriveSeat, Behaviour)

void VehicleTestDriveSeat::InitTestDrive(const Ref<GeneralBuyComponent>& generalBuy) {
    mGeneralBuy = generalBuy;
    auto saved = generalBuy->data;
    mItemId = saved && !saved->shopItems.empty() ? std::string(saved->shopItems.front()->id) : "";
}

// Offers again and again while the user stands there, as another offer may take its place. The end is told only once:
// the user may have gone on to the next vehicle.
void VehicleTestDriveSeat::Offer(bool isNear) {
    if (std::exchange(isNear_, isNear) || isNear)
        Watcher::Dispatch(MessageTypes::VehicleTestDrive, isNear ? mItemId : "");
}

static bool IsUser(const Ref<engine::Collider>& other) {
    auto player = other->Get<Player>();
    return player && player == OwnPlayer();
}

void VehicleTestDriveSeat::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    float distance = Vector3::Distance(ThisNode().Position(), other->ThisNode().Position());
    Offer(distance < float(mRang) && !VehicleManager::GetInstance()->IsTestDrive());
}
void VehicleTestDriveSeat::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        Offer(false);
}

} // namespace Vehicle
