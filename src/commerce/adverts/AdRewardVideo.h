// AdRewardVideo: clips of AdvertService that reward who sees them to the end.
#pragma once

#include "commerce/adverts/AdInterface.h"
#include "room/RoomDoors.h"
#include "ui/stack/UILoading.h"

enum class AdvertNews;

class AdRewardVideo final : public AdInterface {
    DESCRIBED(AdRewardVideo)

    void InitAd(const std::string& id) override;
    void LoadAd() override;
    bool IsReady() const override;
    void ShowAd(const std::string& sceneId, const Callback<>& show, const Callback<>& fail,
                const Callback<bool>& close, const Callback<>& loadFail) override;
    void ExitAd() override;

private:
    struct Show {
        std::string sceneId;
        Callback<> shown, failed, loadFailed;
        Callback<bool> closed;
        bool waits = false; // for the clip
        std::function<bool()> isWanted = RoomDoors::Still();
        bool isEarned = false;
        int expected = 0; // the news that it waits for, see Expect
    };
    void Expect(float seconds);
    void OnNews(const AdvertNews& news, const std::string& unit);

    std::string mRewardId;
    Show show_;
    Awaited busy_;     // while it waits for the clip, so that none opens over something else
    int expected_ = 0; // so far
};
