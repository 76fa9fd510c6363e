// DirectAdSDK: advertisements by kind, with a code and a text for each answer. Of the kinds only RewardAd has a service,
// AdController's.
#pragma once

#include "core/Singleton.h"

ENUM(DirectAdType, BannerAd, RewardAd, InterstitialAd)

class DirectAdSDK final : public Singleton<DirectAdSDK> {
    DESCRIBED(DirectAdSDK)

    // `source` names the reason for it. OnAdClosed hears "0" when it was closed too early for the reward.
    void ShowAd(DirectAdType type, const std::string& source,
                const Callback<int, std::string>& OnAdFailedToLoad,
                const Callback<int, std::string>& OnAdClosed);
};
