/*
 * Fills a column with one copy of the sample node for each friend, and writes whom the user talks
 * with to mMessUseId of CommonChatSystemController. RefreshFriendList asks the server, and
 * OnFriends adds whoever is missing and brings the online marks up to date. friId2Item ties a user
 * id to its node; an id without an item is tolerated by the methods that look there. Who has
 * written is kept by id in news_, apart from the nodes.
 */
#include "chat/panel/ChatFriends.h"

#include "chat/panel/CommonChatSystemController.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "social/friends/UserInfoData.h"
#include "social/homepage/VipFrame.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ChatFriends, Behaviour, FIELDS(node_friendItem))

using engine::Toggle;

void ChatFriends::Created() {
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::ON_FOLLOW_CHANGE,
                                                        {this, &ChatFriends::RefreshFriendList});
}

// -- The column -------------------------------------------------------------------------------------------

void ChatFriends::RefreshFriendList() {
    SharedCall::Ask(PROTOCOLS::friendInitList, {{"page", 0}},
                    SharedCall::Read("friend.list", Callback<List<Shared<FriendList>>>(
                                                        this, &ChatFriends::OnFriends)),
                    {this,
                     [this](const Json&) {
                         // A failed reload leaves the earlier items in place, so the user is told
                         // only when the column has nothing to show.
                         if (friId2Item.empty())
                             Toast("好友加载失败");
                     }},
                    Asking::Quiet);
}

void ChatFriends::OnFriends(const List<Shared<FriendList>>& friends) {
    for (const auto& one : friends) {
        OnCreateItem(one, false);
        // OnCreateItem returns early for a friend who already has an item, so the online mark of
        // those is brought up to date here.
        OnFriendStateSet(one->user_id, one->online == 0);
    }
    // Only while nobody is chosen: a reload must not move the user to another conversation.
    if (CommonChatSystemController::GetInstance()->mMessUseId.empty() && !friends.empty())
        OnChooseItem(friends.front()->user_id);
}

void ChatFriends::OnCreateItem(const Shared<FriendList>& friend_, bool isSetFirst) {
    const std::string id = friend_->user_id;
    // Keeps one node per id, so the method can be called again with friends who are already in the
    // column.
    if (id.empty() || friId2Item.contains(id))
        return;
    auto head = node_friendItem->CopyAs(id, node_friendItem->Parent());
    if (isSetFirst)
        head->SetFirstSibling();
    head->SetActive(true);
    auto picture = head->Get<engine::Picture>();
    PictureLoader::ShowHead(picture, friend_->avatar, id);
    VipFrame::Show(head->Find("img_kuang")->Get<engine::Picture>(), friend_->vip_level,
                   friend_->vip_etime);
    head->Get<Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                          // Choosing a friend also turns the previous one's toggle
                                          // off where they exclude each other; only the turning on
                                          // counts as a choice.
                                          if (isOn)
                                              OnChooseItem(id);
                                      }});
    friId2Item[id] = {head, friend_->nickname};
    OnFriendStateSet(id, friend_->online == 0);
}

void ChatFriends::OnFriendStateSet(const std::string& userId, bool offline) {
    if (const auto* item = friId2Item.Get(userId))
        item->head->Find("Online")->SetActive(!offline);
}
std::string ChatFriends::NameOf(const std::string& userId) const {
    const auto* item = friId2Item.Get(userId);
    return item ? item->name : "";
}

void ChatFriends::OnChooseItem(const std::string& userId) {
    // Written before chosen() is called, so that its listeners already find the new id. It is
    // written for a user without an item, too.
    CommonChatSystemController::GetInstance()->mMessUseId = userId;
    if (const auto* item = friId2Item.Get(userId))
        item->head->Get<Toggle>()->SetOnSilently(true);
    chosen();
}

// -- What they have written ---------------------------------------------------------------------------------

void ChatFriends::SetNews(const std::string& userId, bool isNew) {
    // Erasing first keeps an id in the list at most once: with "7" and "9" there, news from "7"
    // leaves "9", "7". Clearing somebody who had no news ends here, without a call to the
    // listeners.
    if (std::erase(news_, userId) == 0 && !isNew)
        return;
    if (isNew)
        news_.push_back(userId);
    if (const auto* item = friId2Item.Get(userId))
        item->head->Find("New")->SetActive(isNew);
    newsChanged();
}
