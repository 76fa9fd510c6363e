/*
 * Shows one of two lists, fans or followed people, under a title that counts them. SetBtn picks
 * person and list and asks for their record, ShowFans fills the list at once, and the count joins
 * the title when OnUser gets the record. A follow or a new fan asks again.
 */
#include "social/homepage/compact/FanAndFollowView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/friends/PeopleList.h"
#include "social/homepage/FriendsHomePageDataModel.h"

DESCRIBE(FanAndFollowView, Behaviour, FIELDS(txt_num, Follows, Fans, SearchName, Order, People),
         METHODS(ShowFans, Search, ChangeGuanZhuIndex))

void FanAndFollowView::Created() {
    Watcher::On(MessageTypes::friendFollow, {this, &FanAndFollowView::OnFollowed});
    Watcher::On(MakingFriendProxy::NewFan, {this, &FanAndFollowView::OnFan});
}

void FanAndFollowView::SetBtn(bool isFan, const std::string& id) {
    userId = id;
    // Until the new record comes, the old one would put somebody else's count into the title.
    user_ = nullptr;
    (isFan ? Fans : Follows)->SetOnSilently(true);
    ShowFans(isFan);
    whose_.Ask(id);
}

void FanAndFollowView::ShowFans(const bool& areFans) {
    isFan_ = areFans;
    SearchName->SetTextSilently("");
    // Search and order are there for the user's own follows only, not for fans or on other
    // people's lists.
    for (Node* own : {&SearchName->ThisNode(), &*Order})
        own->SetActive(!areFans && userId == OwnId());
    People->Show(areFans ? PeopleList::Fans : PeopleList::Follows, userId);
    TextChangeFun();
}

void FanAndFollowView::Search(const std::string& name) { People->SearchIn(name); }
void FanAndFollowView::ChangeGuanZhuIndex(const int& order) { People->SortBy(order); }

void FanAndFollowView::OnUser(const Shared<JsonUserInfoData>& user) {
    user_ = user;
    TextChangeFun();
}

void FanAndFollowView::TextChangeFun() {
    bool isOwn = userId == OwnId();
    std::string title = Translated(isFan_  ? isOwn ? "我的粉丝" : "其他人粉丝"
                                   : isOwn ? "我的关注"
                                           : "其他人关注");
    // With 12 fans, " (12)" follows the title; without a record it stays bare.
    if (user_)
        title += " (" + ToText(isFan_ ? user_->fans_num : user_->follow_num) + ")";
    txt_num->SetText(title);
}
