/*
 * Keeps a chain of pages that list related people. An opening message adds a page and hands it the
 * list and user to show, and a closing message closes one. A scene jump closes them all. The way
 * to somebody's home page runs through EnterOtherUIFun, which passes on how to come back.
 */
#include "social/friends/UIFanAndFollowCtr.h"

#include "core/events/MessageTypes.h"
#include "social/CloseForRooms.h"
#include "social/friends/UIFanAndFollowView.h"
#include "social/homepage/FriendsHomePageController.h"
#include "ui/mvc/EnumUIView.h"

DESCRIBE(UIFanAndFollowCtr, brask::uikit::BaseController)

void UIFanAndFollowCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, {this, &UIFanAndFollowCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_UIFANANDFOLLOW_VIEW, {this, &UIFanAndFollowCtr::OnCloseView});
    // Closing only one page would leave the others of the chain open, so this callback closes all
    // of them.
    Callback<> leave{this, [this] { lists_.CloseAll(); }};
    CloseForRooms(*this, leave);
    Watcher::On(MessageTypes::NewSend_SceneJump, leave);
    Watcher::On(MessageTypes::AddFriend_EnterFriend,
                {this, &UIFanAndFollowCtr::AddFriend_EnterFriendFun});
}

void UIFanAndFollowCtr::OnOpenView(const Any& page) {
    const auto [list, userId] = page.As<PeopleOpening>();
    // Last() is given the list only if Open succeeded, so a failed opening doesn't change a page
    // that is already there.
    if (lists_.Open(EnumUIView::UIFanAndFollowView))
        lists_.Last()->OnOpen(list, userId);
}

void UIFanAndFollowCtr::OnCloseView() { lists_.Close(); }

void UIFanAndFollowCtr::AddFriend_EnterFriendFun(const std::string& userId, const Callback<>& leave,
                                                 const Callback<>& comeBack) {
    // The caller's page leaves before the home page opens.
    leave();
    EnterOtherUIFun(userId, comeBack);
}

void UIFanAndFollowCtr::EnterOtherUIFun(const std::string& userId, const Callback<>& comeBack) {
    FriendsHomePageController::GetInstance()->OpenPageUI(userId, comeBack, false);
}
