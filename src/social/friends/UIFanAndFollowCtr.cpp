#include "social/friends/UIFanAndFollowCtr.h"

#include "core/events/MessageTypes.h"
#include "social/CloseForRooms.h"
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
    CloseForRooms(*this, {this, &UIFanAndFollowCtr::CloseAll});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &UIFanAndFollowCtr::CloseAll});
    Watcher::On(MessageTypes::AddFriend_EnterFriend,
                {this, &UIFanAndFollowCtr::AddFriend_EnterFriendFun});
}

// The last one that opened. Others lie below people's pages.
Ref<UIFanAndFollowView> UIFanAndFollowCtr::List() {
    std::erase(lists_, nullptr);
    return lists_.empty() ? Ref<UIFanAndFollowView>() : lists_.back();
}

void UIFanAndFollowCtr::OnOpenView(const Any& payload) {
    if (List() && List()->IsShow())
        return;
    auto all = payload.As<std::vector<Any>>();
    if (all.size() < 2)
        throw Error("whose follows and fans?");
    if (all.size() > 2)
        mEnterOtherUI = all[2].TryAs<Callback<>>().value_or(Callback<>());
    if (all.size() > 3)
        mBackToCurUI = all[3].TryAs<Callback<>>().value_or(Callback<>());
    auto list =
        UIManager::Inst()->PushView(EnumUIView::UIFanAndFollowView).As<UIFanAndFollowView>();
    lists_.push_back(list);
    list->OnOpen(UIFanAndFollowView::Tab(all[0].As<int>()), all[1].As<std::string>());
}

void UIFanAndFollowCtr::OnCloseView() {
    if (auto list = List()) {
        lists_.pop_back();
        UIManager::Close(list);
    }
}
void UIFanAndFollowCtr::CloseAll() {
    while (List())
        OnCloseView();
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
    FriendsHomePageController::GetInstance()->OpenPageUI(userId, mBackToCurUI, false);
}
