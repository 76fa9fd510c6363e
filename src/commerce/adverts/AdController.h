// AdController: videos that reward whoever watches them. Whoever shows one asks the server for the reward.
#pragma once

#include "core/Singleton.h"

ENUM(MediationAdType, RewardVideo)

// A kind of them, as some service has it.
class AdInterface : public Record {
public:
    virtual void ShowAd(const std::string& sceneId, const Callback<>& show, const Callback<>& fail,
                        const Callback<bool>& close, const Callback<>& loadFail) = 0;
};

class AdController final : public Singleton<AdController> {
    DESCRIBED(AdController)

    // `appid` is the client's at the advertisements' service.
    void InitCont(const std::string& appid, const Map<std::string, std::string>& customMap);
    // `close` hears whether the reward was earned. Without a service for that kind it is `loadFail`.
    void ShowAd(MediationAdType type, const std::string& sceneId, const Callback<>& show,
                const Callback<>& fail, const Callback<bool>& close, const Callback<>& loadFail);

    Map<MediationAdType, Shared<AdInterface>> mAdDic;
};
