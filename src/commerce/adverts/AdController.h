// AdController: short clips that pay whoever watches them. Whoever shows one asks the server for the reward, and only
// once `close` has heard that it was earned.
#pragma once

#include "commerce/adverts/AdInterface.h"
#include "core/Singleton.h"

ENUM(MediationAdType, RewardVideo)

enum class AdvertNews;

class AdController final : public Singleton<AdController> {
    DESCRIBED(AdController)

    // `appid` is the client's at the advertisements' service.
    void InitCont(const std::string& appid, const Map<std::string, std::string>& customMap);
    // `close` hears whether the reward was earned. Without a service for that kind it is `loadFail`.
    void ShowAd(MediationAdType type, const std::string& sceneId, const Callback<>& show,
                const Callback<>& fail, const Callback<bool>& close, const Callback<>& loadFail);
    void ExitAd(MediationAdType type); // none is to begin any more; one that plays still pays

    Map<MediationAdType, Shared<AdInterface>> mAdDic;

private:
    void OnNews(const AdvertNews& news, const std::string& unit);
};
