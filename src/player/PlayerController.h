// PlayerController: the one way to the user's own avatar.
#pragma once

#include "core/Singleton.h"
#include "player/Player.h"

class PlayerController final : public Singleton<PlayerController> {
    DESCRIBED(PlayerController)

    Ref<Player> roles() const { return _role; } // none before it is made

private:
    Ref<Player> _role;
};
