// TopBannerItem: a picture at the top of a page that leads somewhere.
#pragma once

namespace engine {
class Picture;
}
class HomeBannerData;

class TopBannerItem final : public Behaviour {
    DESCRIBED(TopBannerItem)

    void SetData(const Shared<HomeBannerData>& banner);
    void OnClick();

private:
    Ref<engine::Picture> RawImage;
    Shared<HomeBannerData> homeBannerData;
};
