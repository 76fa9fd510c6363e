// PlayerEnterCinema: of the user's own avatar in a cinema: whoever stands in front of a screen hears those
// who watch the same one.
#pragma once

#include "engine/physics/ContactHandler.h"

class PlayerEnterCinema final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(PlayerEnterCinema)

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;
};
