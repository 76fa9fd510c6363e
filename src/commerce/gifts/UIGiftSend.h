// UIGiftSend: asks what somebody is to get: a gift, coins, diamonds, or something that they wish for.
#pragma once

#include "commerce/gifts/GiftSendWishData.h"
#include "ui/stack/RoomButtons.h"

class UIGiftSend final : public Behaviour {
    DESCRIBED(UIGiftSend)

    void OnOpen(const GiftSendWishData& data);

    void SendGift();
    void SendDiamond() { Send(true); }
    void SendGold() { Send(false); }
    void SendWish();
    void OnClose();

private:
    void Send(bool isDiamonds);

    std::string sendUserId;
    bool IsFromScene = false, wasWide_ = false;
    RoomButtons covers_;
};
