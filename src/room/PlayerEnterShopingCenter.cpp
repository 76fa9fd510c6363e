/*
 * Compares the shops around the avatar with those before, and loads or unloads only the
 * difference.
 */
#include "room/PlayerEnterShopingCenter.h"

#include "components/CLoadComponent.h"

DESCRIBE(PlayerEnterShopingCenter, Behaviour)

void PlayerEnterShopingCenter::OnChange(const Names& before) {
    auto racks = CLoadComponent::GetInstance();
    // From {A, B} to {B, C}, C is loaded.
    for (const std::string& shop : Inside())
        if (!before.contains(shop))
            racks->LoadEnterWear(shop);
    for (const std::string& shop : before)
        if (!Inside().contains(shop))
            racks->LoadExitWear(shop);
}
