/*
 * Picks the button text and the action for a reward that holds a single thing. Pets are looked at
 * first, then elements, then items, and the first match wins. Whether the user is in a room is
 * checked at the tap, not when the button is offered.
 */
#include "tasks/reward/RewardUse.h"

#include "inventory/bag/BagUse.h"
#include "player/PlayerController.h"
#include "proto/records/RewardData.h"
#include "util/CustomUtils.h"
#include "vehicles/VehicleManager.h"

// Outside of rooms nobody stands who could.
static bool IsInRoom() {
    if (!OwnPlayer())
        CustomUtils::BobAlter("现在不能使用");
    return bool(OwnPlayer());
}

static void Drive(const RewardElementData& vehicle) {
    if (IsInRoom())
        Vehicle::VehicleManager::GetInstance()->PlayerCreateVehicleJupde(vehicle.model_prefab,
                                                                         vehicle.model_id);
}

static void Equip(const std::string& id) {
    if (IsInRoom())
        BagUse::TakeRod(id);
}

std::optional<RewardUse> RewardUse::Of(const RewardData& reward) {
    // One button can serve only one thing, so none or several get no offer.
    if (reward.GetRewardThingDatas().size() != 1)
        return {};
    for (const auto& pet : reward.reward_pets)
        if (pet)
            return RewardUse{"立即使用", [id = std::string(pet->pets_id)] { BagUse::CallPet(id); }};
    // The lambda shares the element, which therefore lives on until the button is tapped.
    for (const auto& element : reward.reward_element)
        if (element && element->element_type_id == "3" && element->element_sub_type_id == "9")
            return RewardUse{"立即驾驶", [element] { Drive(*element); }};
    for (const auto& item : reward.reward_item)
        if (item && item->item_type == "3")
            return RewardUse{"立即装备", [id = std::string(item->item_id)] { Equip(id); }};
    return {};
}
