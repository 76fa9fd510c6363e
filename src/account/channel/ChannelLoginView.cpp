/*
 * Passes the life of the view on to the UIChannelLogin on its frame: OnCreate starts the login
 * through OnShow, and OnDestroy ends in OnHide.
 */
#include "account/channel/ChannelLoginView.h"

#include "account/channel/ChannelLoginController.h"
#include "account/channel/UIChannelLogin.h"

DESCRIBE(ChannelLoginView, brask::uikit::BaseView)

void ChannelLoginView::OnInit() {
    BaseView::OnInit();
    mController = ChannelLoginController::GetInstance();
}

void ChannelLoginView::OnCreate() {
    BaseView::OnCreate();
    mUI = mFrameObj->Get<UIChannelLogin>();
    mUI->OnShow(this);
}

void ChannelLoginView::OnDestroy() {
    BaseView::OnDestroy();
    // Null if OnCreate hasn't run.
    if (mUI)
        mUI->OnHide();
    mUI = nullptr;
}
