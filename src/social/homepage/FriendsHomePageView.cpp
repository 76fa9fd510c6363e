#include "social/homepage/FriendsHomePageView.h"

#include "social/homepage/UIFriendsHomePageView.h"

DESCRIBE(FriendsHomePageView, brask::uikit::BaseView)

// Places go on: a show in the hall, those who walk about on the plaza.
void FriendsHomePageView::OnInit() {
    rest_.Hide({EnumUIView::UIDDTView, EnumUIView::ZLDynamicView});
}

void FriendsHomePageView::OnDestroy() {
    rest_.Show();
    BaseView::OnDestroy();
}

void FriendsHomePageView::OnCreate() {
    BaseView::OnCreate();
    mUI = Frame()->Get<UIFriendsHomePageView>();
    mUI->Load();
}

void FriendsHomePageView::ChangeLable(HomePageInfoLableType lable) { mUI->ChangeLable(lable); }
