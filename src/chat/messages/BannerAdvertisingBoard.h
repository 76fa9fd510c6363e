// BannerAdvertisingBoard: the strip over a room on which loudspeakers and arrivals run by.
#pragma once

class BannerAdvertisingBoard final : public Behaviour {
    DESCRIBED(BannerAdvertisingBoard)

    static void ChatMsg(const std::string& content); // a WorldText; it takes those of loudspeakers
};
