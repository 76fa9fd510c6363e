// FriendsHomePageView: the view of somebody else's page, whose work is done by the behaviour on it.
#pragma once

#include "social/homepage/FriendsHomePageController.h"
#include "ui/mvc/BaseView.h"

class UIFriendsHomePageView;

class FriendsHomePageView final : public brask::uikit::BaseView {
    DESCRIBED(FriendsHomePageView)

    void OnCreate() override;
    void ChangeLable(HomePageInfoLableType lable);

    Ref<UIFriendsHomePageView> mUI;

protected:
    void ParseViewCfgData() override;
};
