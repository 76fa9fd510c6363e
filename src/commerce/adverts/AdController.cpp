/*
 * Starts the advertisement service and keeps a handler for a kind of advertisement in mAdDic,
 * through which showing and leaving go. InitCont merely subscribes and starts; the handler is made
 * when the service reports Started, so a ShowAd before that ends in `loadFail`.
 */
#include "commerce/adverts/AdController.h"

#include "commerce/adverts/AdRewardVideo.h"
#include "config/AppSettings.h"
#include "config/StartSwitches.h"
#include "platform/AdvertService.h"
#include "tasks/Deeds.h"

DESCRIBE(AdController, Singleton<AdController>)

void AdController::InitCont(const std::string& appid,
                            const Map<std::string, std::string>& customMap) {
    if (!StartSwitches::Now().IsUserAd)
        return;
    auto service = AdvertService::GetInstance();
    Callback<AdvertNews, std::string> started = {this, &AdController::OnNews};
    service->news.Remove(started); // added by an earlier login
    service->news.Add(started);
    service->Start(appid, customMap);
}

void AdController::OnNews(const AdvertNews& news, const std::string&) {
    // Started may come again after another login. The handler that exists is kept, since InitAd of
    // a second one would subscribe to the news as well.
    if (news != AdvertNews::Started || mAdDic.Get(MediationAdType::RewardVideo))
        return;
    auto video = Create<AdRewardVideo>();
    mAdDic[MediationAdType::RewardVideo] = video;
    video->InitAd(AppSettings::Get("advertisement_unit"));
}

static void CountWatched() { Deeds::Tell(TaskFunID::WatchAdTimes); }

void AdController::ShowAd(MediationAdType type, const std::string& sceneId, const Callback<>& show,
                          const Callback<>& fail, const Callback<bool>& close,
                          const Callback<>& loadFail) {
    Log::Info("ShowAd " + EnumName(type));
    const auto* kind = mAdDic.Get(type);
    if (!kind)
        return loadFail();
    // Wraps `close` so that an earned clip counts for the task before the caller hears of it; one
    // closed early doesn't count.
    auto closed = [close](bool isEarned) {
        if (isEarned)
            CountWatched();
        close(isEarned);
    };
    Shared<AdInterface>(*kind)->ShowAd(sceneId, show, fail, Callback<bool>(closed), loadFail);
}

void AdController::ExitAd(MediationAdType type) {
    if (const auto* kind = mAdDic.Get(type))
        (*kind)->ExitAd();
}
