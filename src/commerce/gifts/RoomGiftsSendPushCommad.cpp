/*
 * Takes the server's news of a gift in the room, shows its effect, and brings the banner to all
 * but its giver.
 */
#include "commerce/gifts/RoomGiftsSendPushCommad.h"

#include "commerce/gifts/GiftCr.h"
#include "commerce/gifts/GiftMessage.h"
#include "config/account/MainAccountData.h"
#include "room/RoomSync.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(RoomGiftsSendPushCommad, ICommads)

void RoomGiftsSendPushCommad::Handle(const Protos::RoomGiftsSendPush& push) {
    if (push.SendUser.empty() || !RoomSync::GetInstance()->IsInRoom())
        return;
    // Puts the id last, as GiftMessage::Write does, so that Read finds it there.
    const std::string text = push.SendUser + "|" + push.GiftsId;
    auto message = GiftMessage::Read(text);
    // Gifts from people whom the user has blocked stay unseen.
    if (!message || MainAccountData::blockUser->Contains(Text(message->from.id)))
        return;
    GiftCr::GetInstance()->CreatePrefab(*message);
    if (message->from.id != OwnId()) // who gives it has the banner already
        SendMessage(GameCustomEvent::OPEN_GIFT_SEND_VIEW, text);
}
