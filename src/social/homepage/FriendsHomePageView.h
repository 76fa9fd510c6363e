// FriendsHomePageView: the view of somebody else's page, whose work is done by the behaviour on it.
#pragma once

#include "social/homepage/FriendsHomePageController.h"
#include "ui/mvc/BaseView.h"

class UIFriendsHomePageView;

class FriendsHomePageView final : public brask::uikit::BaseView {
    DESCRIBED(FriendsHomePageView)
    FriendsHomePageView() : BaseView({.mPrefabPath = "FriendsHomePage/UIFriendsHomePage"}) {}

    void OnInit() override;
    void OnCreate() override;
    void OnDestroy() override;
    void ChangeLable(HomePageInfoLableType lable);

    Ref<UIFriendsHomePageView> mUI;

private:
    HiddenPages rest_;
};
