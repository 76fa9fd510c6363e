#include "tasks/reward/RewardUse.h"

#include "components/fishing/FishingBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "inventory/pets/SimplePetMgr.h"
#include "player/PlayerController.h"
#include "proto/records/RewardData.h"
#include "server/WebController.h"
#include "vehicles/VehicleManager.h"

static void CallPet(const std::string& id) {
    WebController::Instance()->PetsFollowSimple(
        id, "1", [id] { SimplePetMgr::GetInstance()->UseFun(OwnId(), id); });
}

static void Drive(const RewardElementData& vehicle) {
    if (OwnPlayer())
        Vehicle::VehicleManager::GetInstance()->PlayerCreateVehicleJupde(vehicle.model_prefab,
                                                                         vehicle.model_id);
}

static void Equip(const std::string& id) {
    const auto* row = CfgManager::Instance().dic_vantor_item.Get(id);
    if (auto player = OwnPlayer(); row && player)
        FishingBinderComponent::InitObject((*row)->item_extend, "", player);
    Watcher::Dispatch(MessageTypes::CloseTriggerFish);
}

std::optional<RewardUse> RewardUse::Of(const RewardData& reward) {
    if (reward.GetRewardThingDatas().size() != 1)
        return {};
    for (const auto& pet : reward.reward_pets)
        if (pet)
            return RewardUse{"立即使用", [id = std::string(pet->pets_id)] { CallPet(id); }};
    for (const auto& element : reward.reward_element)
        if (element && element->element_type_id == "3" && element->element_sub_type_id == "9")
            return RewardUse{"立即驾驶", [element] { Drive(*element); }};
    for (const auto& item : reward.reward_item)
        if (item && item->item_type == "3")
            return RewardUse{"立即装备", [id = std::string(item->item_id)] { Equip(id); }};
    return {};
}
