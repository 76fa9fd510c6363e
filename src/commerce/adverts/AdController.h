// AdController: videos that reward whoever watches them.
#pragma once

#include "core/Singleton.h"

class AdController final : public Singleton<AdController> {
    DESCRIBED(AdController)

    // `appid` is the client's at the advertisements' service.
    void InitCont(const std::string& appid, const Map<std::string, std::string>& customMap);
};
