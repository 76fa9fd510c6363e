// TopBannerToShop and TopBannerToUGC: fill the row of pictures that they stand beside; see Hub/Banners.
#pragma once

class TopBannerToShop final : public Behaviour {
    DESCRIBED(TopBannerToShop)
    void Created() override;
};

// Of the create hub, which opens again and again.
class TopBannerToUGC final : public Behaviour {
    DESCRIBED(TopBannerToUGC)
    void Created() override;
    void Enabled() override;
};
