// Private chats from within a room: CommonChatSystemView's column of friends.
#include "chat/messages/JsonChatDataList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "server/calls/SharedCall.h"
#include "social/friends/UserInfoData.h"
#include "ui/widgets/PictureLoader.h"
#include "ui/widgets/RoleAvatar.h"

using engine::Toggle;

// -- The column -------------------------------------------------------------------------------------------

void CommonChatSystemView::RefreshFriendList() {
    SharedCall::Ask(PROTOCOLS::friendInitList, {{"page", 0}},
                    SharedCall::Read("friend.list", Callback<List<Shared<FriendList>>>(
                                                        this, &CommonChatSystemView::OnFriends)),
                    &SharedCall::Ignore, Asking::Quiet);
}

void CommonChatSystemView::OnFriends(const List<Shared<FriendList>>& friends) {
    for (const auto& one : friends) {
        OnCreateItem(one, false);
        OnFriendStateSet(one->user_id, one->online == 0);
    }
    if (CommonChatSystemController::GetInstance()->mMessUseId.empty() && !friends.empty())
        OnChooseItem(friends.front()->user_id);
}

void CommonChatSystemView::OnCreateItem(const Shared<FriendList>& friend_, bool isSetFirst) {
    const std::string id = friend_->user_id;
    if (id.empty() || friId2Item.contains(id))
        return;
    auto sample = mFrameObj->FindDeep("node_friendItem");
    auto head = sample->CopyAs(id, sample->Parent());
    if (isSetFirst)
        head->SetFirstSibling();
    head->SetActive(true);
    auto picture = head->Get<engine::Picture>();
    picture->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(id)));
    PictureLoader::ShowHead(picture, friend_->avatar);
    PictureLoader::Show(head->Find("img_kuang")->Get<engine::Picture>(),
                        RoleAvatar::GetUrl(friend_->vip_level), DownType::Texture);
    head->Get<Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                          if (isOn)
                                              OnChooseItem(id);
                                      }});
    friId2Item[id] = {head, friend_->nickname};
}

void CommonChatSystemView::OnFriendStateSet(const std::string& userId, bool offline) {
    if (const auto* item = friId2Item.Get(userId))
        item->head->Find("Online")->SetActive(!offline);
}

void CommonChatSystemView::OnChooseItem(const std::string& userId) {
    auto chat = CommonChatSystemController::GetInstance();
    chat->mMessUseId = userId;
    if (const auto* item = friId2Item.Get(userId))
        item->head->Get<Toggle>()->SetOnSilently(true);
    if (chat->ChooseChannel == CommonChatSystemController::Friends)
        ChangeTab(CommonChatSystemController::Friends);
}

// From a card or a notice: to talk with this one.
void CommonChatSystemView::OnJumpPrivateChat(const Any& friend_) {
    auto one = friend_.As<Shared<FriendList>>();
    OnCreateItem(one, true);
    Open(true);
    OnChooseItem(one->user_id);
    Part<Toggle>("btn_friend")->SetOn(true);
}

// -- Messages ---------------------------------------------------------------------------------------------

void CommonChatSystemView::PushFriendMsg(const Shared<JsonChatDataList>& data) {
    if (!data->master || data->master->user_id.empty())
        return;
    const auto& author = *data->master;
    auto friend_ = Create<FriendList>();
    friend_->user_id = author.user_id;
    friend_->nickname = author.nickname;
    friend_->cnickname = author.cnickname;
    friend_->avatar = author.avatar;
    friend_->vip_level = author.vip_level;
    friend_->online = 1;
    OnCreateItem(friend_, true);
    OnFriendStateSet(author.user_id, false);
    if (CommonChatSystemController::GetInstance()->mMessUseId.empty())
        OnChooseItem(author.user_id);

    Protos::UserChat message;
    message.Userid = message.Usermouldid = std::string(author.user_id);
    message.UserName = std::string(author.nickname);
    message.AvartImage = std::string(author.avatar);
    message.Content = std::string(data->content);
    message.CreatTime = std::int32_t(data->create_time);
    auto kind = ChatType(data->sub_type);
    bool isGift = kind == ChatType::zengSongShangPing || kind == ChatType::zengSong_jb ||
                  kind == ChatType::zengSong_zs;
    AddMessage(author.user_id, message,
               isGift ? TextChatScrollList::TypeSend : TextChatScrollList::TypeNomalChat, data);
}
