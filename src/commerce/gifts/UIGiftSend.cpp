#include "commerce/gifts/UIGiftSend.h"

#include "chat/panel/CommonChatSystemController.h"
#include "room/RoomSync.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(UIGiftSend, Behaviour, METHODS(SendDiamond, SendGold, SendWish, OnClose))

void UIGiftSend::OnOpen(const GiftSendWishData& data) {
    sendUserId = data.SenderId;
    IsFromScene = data.IsFromScene;
}

void UIGiftSend::Send(bool isDiamonds) {
    auto data = Create<GiftSendData>();
    data->userId = sendUserId;
    data->IsSendDiamond = isDiamonds;
    SendMessage(GameCustomEvent::ON_GIFTSEND_OPEN, data);
}
void UIGiftSend::SendWish() { FeatureDoor::Open(GameCustomEvent::ON_WISHLIST_OPEN, sendUserId); }

// The card in the room has turned the screen upright and put the room's buttons away.
void UIGiftSend::OnClose() {
    SendMessage(GameCustomEvent::SHOW_OTHER_PAGE_RAY);
    SendMessage(GameCustomEvent::ON_SENDGIFT_CLOSE);
    if (!IsFromScene || !RoomSync::GetInstance()->IsInRoom())
        return;
    ::LandScapeChange::ScreenOrientation(true);
    CommonChatSystemController::GetInstance()->SetBottomState(true);
}
