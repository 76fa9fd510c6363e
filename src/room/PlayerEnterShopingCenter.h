// PlayerEnterShopingCenter: of the user's own avatar in a shopping centre: a shop shows its racks of clothes
// only to those who are in it.
#pragma once

#include "engine/physics/ContactHandler.h"

class PlayerEnterShopingCenter final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(PlayerEnterShopingCenter)

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;
};
