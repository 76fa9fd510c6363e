#include "social/friends/UIFanAndFollowCtr.h"

#include "core/events/MessageTypes.h"
#include "social/friends/UIFanAndFollowView.h"
#include "social/homepage/FriendsHomePageController.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIFanAndFollowCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIFanAndFollowCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, {this, &UIFanAndFollowCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_UIFANANDFOLLOW_VIEW, {this, &UIFanAndFollowCtr::OnCloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &UIFanAndFollowCtr::OnCloseView});
    Watcher::On(MessageTypes::AddFriend_EnterFriend,
                {this, &UIFanAndFollowCtr::AddFriend_EnterFriendFun});
}

void UIFanAndFollowCtr::OnOpenView(const Any& payload) {
    if (uIFanAndFollowView && uIFanAndFollowView->IsShow())
        return;
    OnCloseView(); // the user went elsewhere from somebody's page
    auto all = payload.As<std::vector<Any>>();
    if (all.size() < 2)
        throw Error("whose follows and fans?");
    if (all.size() > 2)
        mEnterOtherUI = all[2].TryAs<Callback<>>().value_or(Callback<>());
    if (all.size() > 3)
        mBackToCurUI = all[3].TryAs<Callback<>>().value_or(Callback<>());
    uIFanAndFollowView =
        UIManager::Inst()->PushView(EnumUIView::UIFanAndFollowView).As<UIFanAndFollowView>();
    uIFanAndFollowView->OnOpen(UIFanAndFollowView::Tab(all[0].As<int>()), all[1].As<std::string>());
}

void UIFanAndFollowCtr::OnCloseView() {
    if (uIFanAndFollowView)
        UIManager::Inst()->CloseView(std::exchange(uIFanAndFollowView, nullptr));
}

void UIFanAndFollowCtr::AddFriend_EnterFriendFun(const std::string& userId, const Callback<>& leave,
                                                 const Callback<>& comeBack) {
    mEnterOtherUI = leave;
    mBackToCurUI = comeBack;
    EnterOtherUIFun(userId);
}

void UIFanAndFollowCtr::EnterOtherUIFun(const std::string& userId) {
    if (!FeatureDoor::IsOpen(GameCustomEvent::OPEN_FriendsHomePage_VIEW))
        return FeatureDoor::SayNotOpen();
    std::exchange(mEnterOtherUI, {})();
    auto list = uIFanAndFollowView && uIFanAndFollowView->IsShow() ? uIFanAndFollowView : nullptr;
    if (list)
        list->Hide();
    auto back = [list, comeBack = mBackToCurUI] {
        comeBack();
        if (list) // not one that was left hidden on another way
            list->Show();
    };
    FriendsHomePageController::GetInstance()->OpenPageUI(userId, {this, back}, false);
}
