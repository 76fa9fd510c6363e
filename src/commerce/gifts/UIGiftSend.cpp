#include "commerce/gifts/UIGiftSend.h"

#include "proto/records/MasterData.h"
#include "room/RoomSync.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "util/CustomUtils.h"

DESCRIBE(UIGiftSend, Behaviour, METHODS(SendGift, SendDiamond, SendGold, SendWish, OnClose))

void UIGiftSend::OnOpen(const GiftSendWishData& data) {
    sendUserId = data.SenderId;
    IsFromScene = data.IsFromScene;
    wasWide_ = *::LandScapeChange::isLandscape;
    covers_.HoldIf(IsFromScene, RoomButtons::Talk);
}

void UIGiftSend::Send(bool isDiamonds) {
    auto data = Create<GiftSendData>();
    data->userId = sendUserId;
    data->IsSendDiamond = isDiamonds;
    SendMessage(GameCustomEvent::ON_GIFTSEND_OPEN, data);
}
// In a room the gift is given in sight of all, so this page closes.
void UIGiftSend::SendGift() {
    const bool isInRoom = IsFromScene && RoomSync::GetInstance()->IsInRoom();
    auto whom = Create<MasterData>();
    whom->user_id = sendUserId;
    OnClose();
    CustomUtils::SendGift(whom, isInRoom ? ESendGiftType::All : ESendGiftType::OnlyGift,
                          "GiftView");
}
void UIGiftSend::SendWish() { SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, sendUserId); }

// Somebody's card in the room has turned the screen upright: it turns back.
void UIGiftSend::OnClose() {
    SendMessage(GameCustomEvent::SHOW_OTHER_PAGE_RAY);
    SendMessage(GameCustomEvent::ON_SENDGIFT_CLOSE);
    if (IsFromScene && RoomSync::GetInstance()->IsInRoom())
        ::LandScapeChange::ScreenOrientation(wasWide_);
}
