// PlayerEnterShopingCenter: of the user's own avatar in a shopping centre: a shop shows its racks of clothes
// only to those who are in it.
#pragma once

#include "engine/physics/ContactHandler.h"

#include <set>

class PlayerEnterShopingCenter final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(PlayerEnterShopingCenter)

    void OnTriggerStay(const Ref<engine::Collider>& other) override; // see PlayerEnterCinema
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

private:
    std::set<std::string> inside_;
};
