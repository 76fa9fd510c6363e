/*
 * Asks the phone for its rating page; a call that fails at once and an answer that comes later
 * both end in OnReviewed.
 */
#include "platform/StoreInAppReview.h"

#include "engine/device/Device.h"

DESCRIBE(StoreInAppReview, Singleton<StoreInAppReview>, METHODS(OnReviewed))

void StoreInAppReview::Ask(const Callback<bool>& done) {
    // While one is up, a second caller hears false at once and the first one's callback stays in
    // place.
    if (std::exchange(isUp_, true))
        return done(false);
    done_ = done;
    if (auto asked = engine::Device::Call("requestReview"); !asked)
        OnReviewed(asked.error());
}

void StoreInAppReview::OnReviewed(const std::string& error) {
    // Cleared before the callback runs, so that it can ask again.
    isUp_ = false;
    if (!error.empty())
        Log::Warning("the store shows no page for rating: " + error);
    std::exchange(done_, {})(error.empty());
}
