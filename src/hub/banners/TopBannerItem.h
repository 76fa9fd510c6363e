// TopBannerItem: a picture at the top of a page that leads somewhere.
#pragma once

namespace engine {
class Picture;
}
class HomeBannerData;

ENUM(TopBannerTyple, home, shop, UGC) // the page that it is on

class TopBannerItem final : public Behaviour {
    DESCRIBED(TopBannerItem)

    void SetData(const Shared<HomeBannerData>& banner, TopBannerTyple typle);
    void PicRefresh(); // gets its picture if that hasn't come
    void OnClick();

private:
    Ref<engine::Picture> RawImage;
    Shared<HomeBannerData> homeBannerData;
    TopBannerTyple topBannerTyple{};
};
