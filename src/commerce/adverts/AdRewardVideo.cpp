/*
 * Plays one rewarded clip at a time and turns the service's news into the callbacks of whoever
 * asked. show_ holds that request: ShowAd fills it and shows a loaded clip or waits for one, and
 * OnNews moves it on. A final answer swaps it for an empty one before the callback runs, so that
 * the callback may ask for another clip. Expect limits the time between news, so a silent service
 * still leads to an answer.
 */
#include "commerce/adverts/AdRewardVideo.h"

#include "engine/scene/Tween.h"
#include "platform/AdvertService.h"

DESCRIBE(AdRewardVideo, Record)

// Seconds for a clip to come, and for the longest one with all that people read after it. Some services forget to answer.
constexpr float Patience = 15, Longest = 180;

void AdRewardVideo::InitAd(const std::string& id) {
    mRewardId = id;
    AdvertService::GetInstance()->news.Add({this, &AdRewardVideo::OnNews});
    LoadAd();
}

void AdRewardVideo::LoadAd() { AdvertService::GetInstance()->Load(mRewardId); }
bool AdRewardVideo::IsReady() const { return AdvertService::GetInstance()->Has(mRewardId); }

void AdRewardVideo::ShowAd(const std::string& sceneId, const Callback<>& show,
                           const Callback<>& fail, const Callback<bool>& close,
                           const Callback<>& loadFail) {
    auto before = std::exchange(show_, {.sceneId = sceneId,
                                        .shown = show,
                                        .failed = fail,
                                        .loadFailed = loadFail,
                                        .closed = close,
                                        .waits = !IsReady()});
    before.failed();
    Expect(Patience);
    if (show_.waits)
        LoadAd();
    else
        AdvertService::GetInstance()->Show(mRewardId, sceneId);
    busy_.Set(show_.waits);
}

void AdRewardVideo::ExitAd() {
    if (show_.waits)
        std::exchange(show_, {}).failed();
    busy_.Set(show_.waits);
}

// Gives up unless the service tells something within so many seconds.
void AdRewardVideo::Expect(float seconds) {
    // Only the timer whose number show_ still bears acts. If ShowAd takes 1 and Shown takes 2,
    // timer 1 finds 1 != 2 and does nothing. An emptied show_ has 0, which no timer bears.
    auto end = [this, expected = show_.expected = ++expected_] {
        if (expected != show_.expected)
            return;
        Log::Warning("no more news of an advertisement");
        // Once the reward is earned, silence counts as Closed, so that a lost last message doesn't
        // cost the user the reward.
        OnNews(show_.waits      ? AdvertNews::LoadFailed
               : show_.isEarned ? AdvertNews::Closed
                                : AdvertNews::ShowFailed,
               mRewardId);
    };
    engine::CallLater(AdvertService::GetInstance(), seconds, {this, end});
}

void AdRewardVideo::OnNews(const AdvertNews& news, const std::string& unit) {
    if (unit != mRewardId)
        return;
    Log::Info("advertisement: " + EnumName(news));
    switch (news) {
    case AdvertNews::Loaded:
        if (!show_.isWanted()) // the user was led to another page
            return ExitAd();
        // Clears `waits` while reading it, so a second Loaded doesn't show the clip twice.
        if (std::exchange(show_.waits, false)) {
            Expect(Patience);
            AdvertService::GetInstance()->Show(mRewardId, show_.sceneId);
        }
        break;
    case AdvertNews::LoadFailed:
        if (show_.waits)
            std::exchange(show_, {}).loadFailed();
        break;
    case AdvertNews::Shown:
        Expect(Longest);
        show_.shown();
        break;
    case AdvertNews::ShowFailed: std::exchange(show_, {}).failed(); break;
    case AdvertNews::Rewarded: show_.isEarned = true; break;
    case AdvertNews::Closed: {
        auto show = std::exchange(show_, {});
        show.closed(show.isEarned);
        break;
    }
    case AdvertNews::Started:
    case AdvertNews::Clicked: break;
    }
    busy_.Set(show_.waits);
}
