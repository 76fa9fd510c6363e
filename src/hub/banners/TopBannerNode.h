// TopBannerNode: a row of pictures that lead somewhere, one at a time. It goes on by itself. Beside it stands who
// fills it, such as TopBannerToShop.
#pragma once

#include "engine/scene/Tween.h"
#include "hub/banners/TopBannerItem.h"

namespace engine {
class ItemStops;
class PageDots;
} // namespace engine

class TopBannerNode : public Behaviour {
    DESCRIBED(TopBannerNode)
    using Banners = List<Shared<HomeBannerData>>;

    // Called once. Without banners nothing shows.
    void ShowBanner(const Banners& banners) { Show(banners, TopBannerTyple::home); }
    void ShowBanner_ToShop(const Banners& banners); // those for the user's avatar
    void ShowBanner_ToUGC(const Banners& banners) { Show(banners, TopBannerTyple::UGC); }
    bool IsEmpty() const { return kinds_ == 0; }
    void PicRefresh(); // gets those that haven't come

    void Enabled() override;
    void Disabled() override { CloseReadyTime(); }

protected:
    virtual int Rounds() const { return 1; } // how often the row repeats all banners

private:
    void Show(const Banners& banners, TopBannerTyple typle);
    void StartGameDoajiShi(); // the seconds until the next one
    void CloseReadyTime() { readygameTimer.Kill(); }
    void AutoTween();
    void SetDian(const int& index);

    // From the template.
    Ref<Node> bannerGrid;
    Ref<Node> bannerobj; // copied for each
    Ref<engine::ItemStops> scrollRect;
    Ref<engine::PageDots> dots;

    int kinds_ = 0; // how many banners differ
    engine::Tween readygameTimer;
};

// On the hub's page: they go around without an end that anybody reaches.
class TopBannerNodeonlyMain final : public TopBannerNode {
    DESCRIBED(TopBannerNodeonlyMain)

protected:
    int Rounds() const override { return 20; }
};
