#include "chat/panel/ChatCardItems.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "server/calls/SharedCall.h"
#include "tasks/RewardData.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ChatInviteItem, Behaviour, FIELDS(img_world, txt_scenename, txt_num), METHODS(Goto))
DESCRIBE(ChatGiftItem, Behaviour,
         FIELDS(img_icon, img_jbDi, img_zsDi, txt_name, txt_num, btn_get, img_geted),
         METHODS(GetSend))

// -- Into a team ------------------------------------------------------------------------------------------------

Shared<PlayMatePopInvite> ChatInviteItem::Read(const Shared<JsonChatDataList>& message) {
    auto json = Json::Parse(message->extend);
    return json ? engine::FromJson<PlayMatePopInvite>(*json) : nullptr;
}

void ChatInviteItem::Show(const Shared<JsonChatDataList>& message) {
    invite_ = Read(message);
    txt_scenename->SetText(engine::PeersText(invite_->SceneName));
    txt_num->SetText(Format("<color=#30DD80>{0}</color>/{1}", invite_->num, invite_->numMax));
    PictureLoader::Show(img_world, invite_->SceneIcon, DownType::Texture);
}

void ChatInviteItem::Goto() {
    PlayMateManager::GetInstance()->Accept(*invite_);
}

static std::string Translated(const std::string& text) {
    return MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(text);
}

// -- Gifts --------------------------------------------------------------------------------------------------------

void ChatGiftItem::Show(const Shared<JsonChatDataList>& message) {
    message_ = message;
    btn_get->ThisNode().SetActive(!message->received);
    img_geted->SetActive(message->received);
    auto kind = ChatType(message->sub_type);
    Json gift = Json::Parse(message->extend).value_or(Json());
    if (kind == ChatType::zengSongShangPing)
        ShowGoods(gift);
    else
        ShowMoney(gift, kind == ChatType::zengSong_jb);
}

void ChatGiftItem::ShowGoods(const Json& goods) {
    img_jbDi->SetActive(false);
    img_zsDi->SetActive(false);
    txt_num->ThisNode().SetActive(false);
    txt_name->SetText(Translated(engine::PeersText(goods["goods_name"].AsText())));
    PictureLoader::Show(img_icon, goods["goods_icon"].AsText(), DownType::Texture);
}

void ChatGiftItem::ShowMoney(const Json& money, bool isCoins) {
    PictureLoader::Show(img_icon, "", DownType::Texture);
    img_jbDi->SetActive(isCoins);
    img_zsDi->SetActive(!isCoins);
    txt_num->ThisNode().SetActive(true);
    txt_num->SetText(MainAccountData::MoneyNumShow(money["count"].AsText()));
    txt_name->SetText(Translated(isCoins ? "GOLD" : "DIAMOND"));
}

// The row may show another message before the answer.
void ChatGiftItem::GetSend() {
    auto taken = [row = Ref<ChatGiftItem>(this), message = message_](const Json& reply) {
        if (!reply.Has("reward"))
            return;
        message->received = 1;
        if (row && row->message_ == message)
            row->Show(message);
        if (auto reward = engine::FromJson<RewardData>(reply["reward"]))
            Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    };
    SharedCall::Ask(PROTOCOLS::message_messagePrivateObtain, {{"message_id", message_->message_id}},
                    Callback<Json>(taken), &SharedCall::Ignore, Asking::Quiet);
}
