// PlayMateType: the events of the teams that play together.
#pragma once

#include "core/events/Watcher.h"

struct PlayMateType {
    static constexpr Event<> PM_RECONNECT_OK{"PM_RECONNECT_OK"}; // logged in at the game server
};
