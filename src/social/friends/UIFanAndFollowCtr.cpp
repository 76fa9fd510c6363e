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
    Callback<> leave{this, [this] { lists_.CloseAll(); }};
    CloseForRooms(*this, leave);
    Watcher::On(MessageTypes::NewSend_SceneJump, leave);
    Watcher::On(MessageTypes::AddFriend_EnterFriend,
                {this, &UIFanAndFollowCtr::AddFriend_EnterFriendFun});
}

void UIFanAndFollowCtr::OnOpenView(const Any& payload) {
    auto all = payload.As<std::vector<Any>>();
    if (all.size() < 2)
        throw Error("whose follows and fans?");
    if (!lists_.Open(EnumUIView::UIFanAndFollowView))
        return;
    if (all.size() > 2)
        mEnterOtherUI = all[2].TryAs<Callback<>>().value_or(Callback<>());
    if (all.size() > 3)
        mBackToCurUI = all[3].TryAs<Callback<>>().value_or(Callback<>());
    lists_.Last()->OnOpen(UIFanAndFollowView::Tab(all[0].As<int>()), all[1].As<std::string>());
}

void UIFanAndFollowCtr::OnCloseView() { lists_.Close(); }

void UIFanAndFollowCtr::AddFriend_EnterFriendFun(const std::string& userId, const Callback<>& leave,
                                                 const Callback<>& comeBack) {
    mEnterOtherUI = leave;
    mBackToCurUI = comeBack;
    EnterOtherUIFun(userId);
}

void UIFanAndFollowCtr::EnterOtherUIFun(const std::string& userId) {
    std::exchange(mEnterOtherUI, {})();
    FriendsHomePageController::GetInstance()->OpenPageUI(userId, mBackToCurUI, false);
}
