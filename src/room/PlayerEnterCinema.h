// PlayerEnterCinema: of the user's own avatar in a cinema: whoever stands in front of a screen hears those
// who watch the same one.
#pragma once

#include "engine/physics/ContactHandler.h"

#include <set>

class PlayerEnterCinema final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(PlayerEnterCinema)

    // The user may have stood there before they joined the voices, and this with them.
    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

private:
    std::set<std::string> inside_;
};
