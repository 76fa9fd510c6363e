// OnlineRewardProxy: claims all rewards for being online that are reached.
#pragma once

class OnlineRewardProxy {
public:
    static constexpr const char* userOnlineReward = "user/userOnlineReward";

    // Whether it worked, and the reply.
    static void UserOnlineReward(const Callback<bool, Json>& callback);
};
