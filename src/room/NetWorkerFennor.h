// NetWorkerFennor: hands what the users of a room share to the features that it is for.
#pragma once

#include "core/Singleton.h"

class NetWorkerFennor final : public Singleton<NetWorkerFennor> {
    DESCRIBED(NetWorkerFennor)

    void Reconnect(); // a new link to the game server is being made
};
