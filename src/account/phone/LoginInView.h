// LoginInView: signs in with a phone number: the number first, then the code that was sent to it.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class InputField;
class Label;
} // namespace engine
class VCodeController;

class LoginInView final : public brask::uikit::BaseView {
    DESCRIBED(LoginInView)
    LoginInView() : BaseView({.mPrefabPath = "Login/UILogin"}) {}

    void OpenPhoneAndVCodeView();
    void OpenPhoneAndPasswordView();
    void OpenVCodeView(const std::string& hint = {}); // a code was sent
    void OpenLoginErrorPop(const std::string& msg);   // for a moment; below the code it stays
    void SetShow(bool isShown); // comes back as it was left, but without the code

    std::string PhoneNumber() const;
    std::string VCode() const;
    std::string Password() const;
    static bool ValidatePhone(const std::string& phone); // a mainland mobile number

    void OnCreate() override;
    void OnActive() override { OpenPhoneAndVCodeView(); }
    void OnDestroy() override;

private:
    void SetPasswordMode(bool isOn);
    void Submit(const std::string&);
    void SendCode();
    void LoginWithPassword();
    void ShowPassword(bool isShown);
    void SetMayResend(bool may);
    void CountDown();
    void ClearTween();

    Ref<Node> mBackButton, mNormalLogin, mVCode, mPasswordRect, mPhoneNotice, mLoginErrorPop;
    Ref<Node> mLoginBtn, mSendMsgBtn, mToPhoneLoginBtn, mToVcodeLoginBtn;
    Ref<engine::InputField> mPhoneInput, mPasswordInput;
    Ref<engine::Button> mResendVcodeBtn;
    Ref<VCodeController> mVCodeInput;
    engine::Tween errorPopTween, mResendVcodeBtnTween;
};
