/*
 * Translates AdController's callbacks into a code and a text: a clip that fails to load or to show
 * gives Missing with the kind's name, and a closed one gives 0 with "1" or "0".
 */
#include "commerce/adverts/DirectAdSDK.h"

#include "commerce/adverts/AdController.h"

DESCRIBE(DirectAdSDK, Singleton<DirectAdSDK>)

constexpr int Missing = -2;

void DirectAdSDK::ShowAd(DirectAdType type, const std::string& source,
                         const Callback<int, std::string>& OnAdFailedToLoad,
                         const Callback<int, std::string>& OnAdClosed) {
    Callback<> failed = [=] { OnAdFailedToLoad(Missing, EnumName(type)); };
    if (type != DirectAdType::RewardAd)
        return failed();
    AdController::GetInstance()->ShowAd(
        MediationAdType::RewardVideo, source, {}, failed,
        Callback<bool>([=](bool isEarned) { OnAdClosed(0, isEarned ? "1" : "0"); }), failed);
}
