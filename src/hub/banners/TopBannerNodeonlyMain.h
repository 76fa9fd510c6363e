// TopBannerNodeonlyMain: the pictures at the top of the hub's page. They go on by themselves, and around
// without an end that anybody reaches.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class ItemStops;
class PageDots;
} // namespace engine
class HomeBannerData;

class TopBannerNodeonlyMain final : public Behaviour {
    DESCRIBED(TopBannerNodeonlyMain)

    void ShowBanner(const List<Shared<HomeBannerData>>& banners); // once; nothing shows without any

    bool IsEmpty() const { return kinds_ == 0; }

    void Enabled() override;
    void Disabled() override;

private:
    void StartGameDoajiShi(); // the seconds until the next one
    void CloseReadyTime() { readygameTimer.Kill(); }
    void AutoTween();
    void SetDian(const int& index);

    // From the template.
    Ref<Node> bannerGrid;
    Ref<Node> bannerobj; // copied for each
    Ref<engine::ItemStops> scrollRect;
    Ref<engine::PageDots> dots;

    int kinds_ = 0; // different ones
    engine::Tween readygameTimer;
};
