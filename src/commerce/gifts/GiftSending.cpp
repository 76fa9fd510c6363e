/*
 * Builds a GiftMessage from the user's own data and the receiver's, and spreads it as far as `how`
 * allows. OnlyGift shows nothing, All tells the room, plays the effect and moves the avatar, and
 * any other kind brings just the banner.
 */
#include "commerce/gifts/GiftSending.h"

#include "chat/messages/JsonChatDataList.h"
#include "commerce/gifts/GiftCr.h"
#include "commerce/gifts/GiftMessage.h"
#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/ThingRows.h"
#include "proto/records/MasterData.h"
#include "server/NetworkController.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/mvc/GameCustomEvent.h"

void GiftSending::Show(const Shared<CFG_Vantor_Gifts>& gift, int count,
                       const Shared<MasterData>& whom, ESendGiftType how) {
    if (how == ESendGiftType::OnlyGift)
        return;
    const auto& own = *MainAccountData::Instance()->userBase;
    GiftMessage message;
    message.from = {own.user_id, own.nickname, own.avatar};
    message.to = {whom->user_id, whom->nickname, whom->avatar};
    message.count = count;
    message.gift = gift->gifts_id;
    if (how == ESendGiftType::All) {
        // The id and the rest travel apart; RoomGiftsSendPushCommad joins them again with "|"
        // before it reads them.
        NetworkController::GetInstance()->RoomGiftsSendRequestFun(message.gift, message.SendUser());
        GiftCr::GetInstance()->CreatePrefab(message);
        const bool isMan = MainAccountData::Instance()->userMould->mould_gender == Gender::Man;
        const char* throws = isMan ? "m_throwbottle" : "w_throwbottle";
        GiftCr::Act(gift->gifts_action.empty() ? throws : std::string(gift->gifts_action));
    }
    SendMessage(GameCustomEvent::OPEN_GIFT_SEND_VIEW, message.Write());
}

void GiftSending::SayRefused(const Json& refusal) {
    // The server counts less money than the page did, so the purse is fetched again instead of
    // giving a reason here.
    if (Purse::IsTooLittle(refusal))
        Purse::Refresh();
    else
        SayWhy(refusal, "赠送失败"); // such as: they don't want any
}
