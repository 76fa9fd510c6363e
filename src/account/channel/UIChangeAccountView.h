// UIChangeAccountView: the page of UIChangeAccountControl.
#pragma once

#include "ui/mvc/BaseView.h"

// Declared with its underlying type, so SetMode can take it without the controller's header. The
// type must agree with the full definition.
enum class LoginFun : int;

class UIChangeAccountView final : public brask::uikit::BaseView {
    DESCRIBED(UIChangeAccountView)
    UIChangeAccountView()
        : BaseView({.mPrefabPath = "ChangeAccount/UIChangeAccount",
                    .mRootNodeLayer = UILayer::Guide,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer1}) {}

    void SetMode(LoginFun mode);
    void OnCreate() override;

private:
    void showLogoutFun() { ShowParts(true); }
    void showLoginFun() { ShowParts(false); }
    // Exactly one half is switched on after the call: true for leaving and binding, false for the
    // ways to sign in.
    void ShowParts(bool ofLogout);

    void GoogleBtnFun(); // binds the guest to an account
    void LogoutBtnFun();
    void GoogleLoginBtnFun() { LoginWith(1); }
    void FaceLoginBtnFun() { LoginWith(2); }
    void YoukeLoginBtnFun() { LoginWith(3); } // as a guest
    void EmailLoginBtnFun() { LoginWith(4); }
    // Takes the numbers of ChannelLoginController::LoginType and uses them for the sub type too.
    void LoginWith(int type);
    void backBtnFun();
};
