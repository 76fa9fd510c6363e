#include "net/socket/NetCheck.h"

#include "core/events/LoadWatcher.h"
#include "engine/device/Device.h"

DESCRIBE(NetCheck, Behaviour)

static bool IsReachable() { return engine::Device::GetNetwork() != engine::Network::None; }

void NetCheck::Created() {
    isneting = IsReachable();
    StartRoutine(Watch());
}

// A "no" is remembered, so that the event comes even if the network is back at once: callers wait for it.
bool NetCheck::getcurNetimmediately() {
    bool isReachable = IsReachable();
    isneting &= isReachable;
    return isReachable;
}

Routine NetCheck::Watch() {
    while (true) {
        co_await RealSeconds(0.2);
        if (IsReachable() == isneting)
            continue;
        isneting = !isneting;
        Log::Info(isneting ? "网络重新连接" : "网络断开");
        LoadWatcher::Dispatch(_netcheck, isneting);
    }
}
