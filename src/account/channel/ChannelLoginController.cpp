/*
 * Ties the messages that open and close the channel login to its view, and hands a sign-in that
 * the platform reports by event to the login page. Init binds all of this, so it has to run before
 * a message can have an effect. mView is the open view and also the mark that one is open.
 */
#include "account/channel/ChannelLoginController.h"

#include "account/channel/ChannelLoginView.h"
#include "account/channel/UIChannelLogin.h"
#include "config/account/MainAccountData.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ChannelLoginDataModel, brask::uikit::BaseModel)
DESCRIBE(ChannelLoginProxy, brask::uikit::BaseProxy)
DESCRIBE(ChannelLoginController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void ChannelLoginController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::ChannelLoginDataModel).As<ChannelLoginDataModel>();
    mProxy = GetProxy(EnumgGameProxy::ChannelLoginProxy).As<ChannelLoginProxy>();
    Watcher::On(PalluPlatformSDK::SignedIn,
                {this, [](const Shared<tolvasdk::UserInfo>& user) {
                     if (!MainAccountData::Instance()) // unset until the user is in the world
                         UIChannelLogin::GetInstance()->palluLoginSuccess(user);
                 }});
    BindMsg(GameCustomEvent::OPEN_ChannelLogin_VIEW, {this, &ChannelLoginController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_ChannelLogin_VIEW, {this, &ChannelLoginController::OnCloseView});
}

void ChannelLoginController::OnOpenView() {
    if (mView) { // open already: its login starts anew
        // The call ends in UIChannelLogin::OnShow, which clears the mark of a running login before
        // newLogin is called.
        mView->OnCreate();
        return;
    }
    mView = UIManager::Inst()->PushView(EnumUIView::ChannelLoginView).As<ChannelLoginView>();
}

void ChannelLoginController::OnCloseView() {
    UIManager::Inst()->CloseView(mView);
    // Otherwise the next open message would take the closed view for an open one and push nothing.
    mView = nullptr;
}
