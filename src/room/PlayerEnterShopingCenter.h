// PlayerEnterShopingCenter: of the user's own avatar in a shopping centre: a shop shows its racks of clothes
// only to those who are in it.
#pragma once

#include "room/AreaWatch.h"

class PlayerEnterShopingCenter final : public AreaWatch {
    DESCRIBED(PlayerEnterShopingCenter)
    PlayerEnterShopingCenter() : AreaWatch("ShopingCenter_Area") {}

protected:
    void OnChange(const Names& before) override;
};
