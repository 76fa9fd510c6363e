/*
 * Shows two kinds of card that hang at chat messages and does what their buttons ask. An
 * invitation is parsed anew from the message's extend JSON whenever it is shown, refreshed or
 * accepted, and leads into a team or to a room. A gift shows goods or money by its sub_type; once
 * the server has granted it, its message id goes into a shared set, and an event makes the rows of
 * that message draw themselves again. Both rows work on the message that Show gave them last, so
 * Show has to come before their buttons are pressed.
 */
#include "chat/panel/ChatCardItems.h"

#include "chat/messages/ChatText.h"
#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Button.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMateType.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "proto/team.pb.h"
#include "tasks/reward/ShowReward.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ChatInviteItem, Behaviour,
         FIELDS(img_world, txt_scenename, txt_num, txt_who, txt_words, btn_goto), METHODS(Goto))
DESCRIBE(ChatGiftItem, Behaviour,
         FIELDS(img_icon, img_jbDi, img_zsDi, txt_name, txt_num, txt_words, btn_get, img_geted),
         METHODS(GetSend))

// -- Into a team or a room ----------------------------------------------------------------------------------------

// Rooms come with the names that the API has for them.
Shared<PlayMatePopInvite> ChatInviteItem::Read(const Shared<JsonChatDataList>& message) {
    auto kind = ChatType(message->sub_type);
    auto json = Json::Parse(message->extend);
    if (!json || (kind != ChatType::playmate && kind != ChatType::yaoQing_Scene))
        return nullptr;
    auto invite = engine::FromJson<PlayMatePopInvite>(*json);
    // JSON with a room_id has its names mapped by hand here; without one, the invitation stays as
    // FromJson filled it.
    if (invite && json->Has("room_id")) {
        invite->RoomId = (*json)["room_id"].AsText();
        invite->SceneName = (*json)["room_name"].AsText();
        invite->SceneIcon = (*json)["room_icon"].AsText();
    }
    return invite;
}

void ChatInviteItem::Created() {
    // A change of the team redraws just the button and the count. A row that has had no Show yet
    // has no message_, and ShowTeam leaves at once.
    Watcher::On(PlayMateType::PM_UpdateTeamData_User, {this, &ChatInviteItem::ShowTeam});
}

// Whoever is in that team can't join it, and sees how many they are now. Nobody follows an invitation of their own.
void ChatInviteItem::ShowTeam() {
    if (!message_)
        return;
    const auto invite = Read(message_);
    const auto teams = PlayMateManager::GetInstance();
    const bool isIn = invite->TeamId != 0 && teams->IsIn(invite->TeamId);
    // The label txt_who exists in private chats only, so in other lists an invitation of the
    // user's own keeps its button.
    const bool isOwn = txt_who && !message_->isfrom;
    btn_goto->ThisNode().SetActive(!isIn && !isOwn);
    txt_num->ThisNode().SetActive(invite->TeamId != 0);
    // Whoever is in the team sees the live count, the others the one that was sent along: an
    // invitation with num 2 and numMax 5 reads "2/5", and "3/5" for a member once three are in.
    txt_num->SetText(Format("<color=#30DD80>{0}</color>/{1}",
                            isIn ? int(teams->GetTeamInfo()->Users.size()) : invite->num,
                            invite->numMax));
}

void ChatInviteItem::Show(const Shared<JsonChatDataList>& message) {
    message_ = message;
    auto invite = Read(message);
    ShowTranslated(txt_scenename, engine::PeersText(invite->SceneName));
    // This parses message_ again, so message_ must already be the new one.
    ShowTeam();
    if (txt_who && message->isfrom && message->master)
        txt_who->SetText(
            Translated("{0}邀请你一起玩", {engine::PeersText(message->master->nickname)}));
    if (txt_words) {
        txt_words->SetText(
            ChatText::Notice(message->content, message->content_format, message->content_params));
        txt_words->ThisNode().SetActive(!txt_words->Text().empty());
    }
    PictureLoader::Show(img_world, invite->SceneIcon, DownType::Texture);
}

void ChatInviteItem::Accept(const Shared<JsonChatDataList>& message) {
    auto invite = Read(message);
    auto teams = PlayMateManager::GetInstance();
    // A team id goes before a room: the room's fields matter only where TeamId is 0.
    if (invite->TeamId != 0)
        return teams->Accept(*invite);
    if (invite->RoomId.empty())
        return Toast("房间不存在");
    // The friend's room was made from another one, which the server has the record of.
    const std::string original = Json::Parse(message->extend).value()["room_id_origin"].AsText();
    teams->NewsFeed_RoomJump(invite->RoomId, original, 0, "");
}

// -- Gifts --------------------------------------------------------------------------------------------------------

bool ChatGiftItem::IsGift(const JsonChatDataList& message) {
    auto kind = ChatType(message.sub_type);
    return kind == ChatType::zengSongShangPing || kind == ChatType::zengSong_jb ||
           kind == ChatType::zengSong_zs;
}

// The gifts that were taken, by message: each list has records of its own, and a reloaded page may be from before.
static PerWorld<std::set<std::string>> taken;

void ChatGiftItem::Created() { Watcher::On(Taken, {this, &ChatGiftItem::OnTaken}); }
void ChatGiftItem::OnTaken(const std::string& messageId) {
    if (message_ && message_->message_id == messageId)
        Show(message_);
}

void ChatGiftItem::Show(const Shared<JsonChatDataList>& message) {
    message_ = message;
    // The mark is written into the record itself, so a record that was loaded before the gift was
    // taken shows it as taken from here on.
    if (taken->contains(message->message_id))
        message->received = 1;
    btn_get->ThisNode().SetActive(!message->received);
    img_geted->SetActive(message->received);
    // The template's words are kept before the first overwrite, since at a later Show the label
    // may hold the words of another gift.
    if (!usualWords_)
        usualWords_ = txt_words->Text();
    txt_words->SetText(message->content.empty() ? *usualWords_ : ChatText::Shown(message->content));
    txt_words->ThisNode().SetActive(!txt_words->Text().empty());
    auto kind = ChatType(message->sub_type);
    // An extend that can't be parsed counts as an empty JSON, so that the row is filled all the
    // same.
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
    // Has to be switched on again here, because ShowGoods hides it and the same row may show goods
    // first and money later.
    txt_num->ThisNode().SetActive(true);
    txt_num->SetText(MainAccountData::MoneyNumShow(engine::ToInt(money["count"].AsText())));
    txt_name->SetText(Translated(isCoins ? "GOLD" : "DIAMOND"));
}

static Shared<RewardData> MoneyIn(const JsonChatDataList& gift) {
    const int count = Json::Parse(gift.extend).value_or(Json())["count"].AsInt();
    const auto kind = ChatType(gift.sub_type);
    auto money = Create<RewardData>();
    // One amount at most is filled: 50 coins give reward_jb 50 and reward_zs 0, and goods leave
    // both at 0.
    money->reward_jb = kind == ChatType::zengSong_jb ? count : 0;
    money->reward_zs = kind == ChatType::zengSong_zs ? count : 0;
    return money;
}

// The row, and the whole chat, may be gone before the answer.
void ChatGiftItem::GetSend() {
    // The answer holds the message itself and not the row, so it can still mark the gift and show
    // the reward when the row is gone.
    auto got = [gift = message_](const Json& reply) {
        // The id goes into the set before the event goes out, because OnTaken leads to Show, which
        // looks there to hide the button.
        taken->insert(gift->message_id);
        Watcher::Dispatch(Taken, gift->message_id);
        ShowReward(reply, MoneyIn(*gift));
    };
    // A refusal marks nothing, so the button stays and the gift can be asked for again.
    SharedCall::Ask(PROTOCOLS::message_messagePrivateObtain, {{"message_id", message_->message_id}},
                    Callback<Json>(got),
                    Callback<Json>([](const Json& refusal) { SayWhy(refusal, "领取失败"); }),
                    Asking::Quiet);
}
