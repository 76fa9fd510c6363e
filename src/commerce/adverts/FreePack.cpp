/*
 * Shows a rewarded advertisement and, if it was watched, asks PayMoneyProxy for the pack. A failed
 * advertisement, one closed early and both answers to Claim run the same `end`, which frees
 * isWatching and tells the caller.
 */
#include "commerce/adverts/FreePack.h"

#include "commerce/adverts/DirectAdSDK.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "core/events/MessageTypes.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"

// Stays set during the claim too, so that no second advertisement starts while the reward of the
// first is still being asked for.
static PerWorld<bool> isWatching;

// It is theirs also when they have left the page meanwhile.
static void Claim(const std::string& chargeId, const Callback<>& end) {
    auto show = [end](const Shared<RewardData>& reward) {
        end();
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    };
    auto refused = [end](const Json& refusal) {
        end();
        SayWhy(refusal, "领取失败");
        PayMoneyController::RefreshList(); // how many are left
    };
    PayMoneyProxy::PaymentFromAdvert(chargeId, Callback<Shared<RewardData>>(show),
                                     Callback<Json>(refused));
}

void FreePack::Watch(const std::string& chargeId, const Callback<>& done) {
    if (*isWatching)
        return done();
    *isWatching = true;
    // Clears the flag before `done`, which may then start another Watch at once.
    Callback<> end = [done] {
        *isWatching = false;
        done();
    };
    auto failed = [end](int, const std::string&) {
        end();
        Toast("广告加载失败");
    };
    auto closed = [=](int, const std::string& result) {
        if (result != "0")
            return Claim(chargeId, end);
        end();
        Toast("未观看完广告");
    };
    DirectAdSDK::GetInstance()->ShowAd(DirectAdType::RewardAd, chargeId,
                                       Callback<int, std::string>(failed),
                                       Callback<int, std::string>(closed));
}
