// OnlineRewardProxy: claims all rewards for being online that are reached.
#pragma once

#include "net/http/PROTOCOLS.h"

class OnlineRewardProxy {
public:
    static constexpr const char* userOnlineReward = PROTOCOLS::userOnlineReward;

    // Whether it worked, and the reply.
    static void UserOnlineReward(const Callback<bool, Json>& callback);
};
