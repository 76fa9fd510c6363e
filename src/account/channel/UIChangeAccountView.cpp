/*
 * Shows one of two halves of a page, one for leaving or binding an account and one with the ways
 * to sign in, and turns taps into calls. OnCreate ties the buttons of both halves, and SetMode
 * then chooses the visible one. Leaving and binding go to UIChangeAccountControl, a way to sign in
 * goes through ChannelLoginController to the channel login.
 */
#include "account/channel/UIChangeAccountView.h"

#include "account/channel/ChannelLoginController.h"
#include "account/channel/UIChangeAccountControl.h"
#include "engine/controls/Button.h"

DESCRIBE(UIChangeAccountView, brask::uikit::BaseView)

void UIChangeAccountView::OnCreate() {
    BaseView::OnCreate();
    using View = UIChangeAccountView;
    // Each name must belong to a node with a Button in the prefab, also in the half that is
    // hidden.
    for (auto [name, action] : {std::pair{"backBtn", &View::backBtnFun},
                                {"googleBtn", &View::GoogleBtnFun},
                                {"logoutBtn", &View::LogoutBtnFun},
                                {"googleLoginBtn", &View::GoogleLoginBtnFun},
                                {"faceLoginBtn", &View::FaceLoginBtnFun},
                                {"youkeLoginBtn", &View::YoukeLoginBtnFun},
                                {"emailLoginBtn", &View::EmailLoginBtnFun}})
        mFrameObj->FindDeep(name)->Get<engine::Button>()->clicked.Add({this, action});
}

void UIChangeAccountView::SetMode(LoginFun mode) {
    // LoginFun::mail matches neither case and leaves the parts as they are.
    if (mode == LoginFun::logout)
        showLogoutFun();
    else if (mode == LoginFun::login)
        showLoginFun();
}

void UIChangeAccountView::ShowParts(bool ofLogout) {
    for (const char* name : {"BK", "top", "centerLogout"})
        mFrameObj->FindDeep(name)->SetActive(ofLogout);
    for (const char* name : {"BK2", "centerLogin"})
        mFrameObj->FindDeep(name)->SetActive(!ofLogout);
}

void UIChangeAccountView::backBtnFun() { SendMessage(GameCustomEvent::Close_ChangeAccountView); }
void UIChangeAccountView::GoogleBtnFun() { UIChangeAccountControl::Inst()->Bind(); }
void UIChangeAccountView::LogoutBtnFun() { UIChangeAccountControl::Inst()->Logout(); }

void UIChangeAccountView::LoginWith(int type) {
    auto channel = ChannelLoginController::GetInstance();
    // Must come before the message, since the login reads the type as it opens. It also sets
    // isChosen, without which newLogin would prefer a stored login.
    channel->setLoginType(type);
    channel->setLoginSubType(type);
    SendMessage(GameCustomEvent::OPEN_ChannelLogin_VIEW);
}
