// TopBannerToShop and TopBannerToUGC: fill the row of pictures that they stand beside; see Hub/Banners.
#pragma once

#include "net/http/UntilThere.h"

class TopBannerToShop final : public Behaviour {
    DESCRIBED(TopBannerToShop)
    void Created() override;

private:
    UntilThere banners_{this};
};

// Of the create hub, which opens again and again.
class TopBannerToUGC final : public Behaviour {
    DESCRIBED(TopBannerToUGC)
    void Created() override;
    void Enabled() override;

private:
    UntilThere banners_{this};
};
