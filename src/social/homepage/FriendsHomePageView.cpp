#include "social/homepage/FriendsHomePageView.h"

#include "social/homepage/UIFriendsHomePageView.h"

DESCRIBE(FriendsHomePageView, brask::uikit::BaseView)

void FriendsHomePageView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "FriendsHomePage/UIFriendsHomePage";
}

void FriendsHomePageView::OnCreate() {
    BaseView::OnCreate();
    mUI = Frame()->Get<UIFriendsHomePageView>();
    mUI->Load();
}

void FriendsHomePageView::ChangeLable(HomePageInfoLableType lable) { mUI->ChangeLable(lable); }
