// GiftSendWishData: whom a gift is for, as the page with the gifts is asked to open.
#pragma once

struct GiftSendWishData final : Record {
    std::string SenderId; // who gets it
    bool IsFromScene = false;
};

// The same for coins or diamonds.
struct GiftSendData final : Record {
    std::string userId;
    bool IsSendDiamond = false;
};
