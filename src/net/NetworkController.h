// NetworkController: connects the socket and sends its requests; its table has a command for each message id.
#pragma once

#include "core/Singleton.h"

class NetworkController final : public Singleton<NetworkController> {
    DESCRIBED(NetworkController)

    void Init();
};
