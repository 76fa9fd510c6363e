// NetCheck: watches whether the device has a network at all, and tells the downloads and the user.
#pragma once

#include "core/events/EventBus.h"

class NetCheck final : public Behaviour {
    DESCRIBED(NetCheck)

    static constexpr Event<bool> _netcheck{"_netcheck"}; // on LoadWatcher: whether there is one now

    static bool getcurNetimmediately();

    void Created() override;

private:
    Routine Watch();
    static inline bool isneting = false;
};
