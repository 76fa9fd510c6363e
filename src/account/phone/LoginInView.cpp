/*
 * Runs a sign-in page with two modes, number with code and number with password, and a separate
 * panel for typing the code. Buttons and submitted fields end in game events: Send_Vcode carries
 * the number, StartLogin carries a LoginInData. SendCode doesn't open the code panel itself;
 * OpenVCodeView does that and starts the resend countdown, and each switch of mode stops the
 * countdown. Errors go to the code cells while that panel is showing, and to a short pop-up
 * otherwise.
 */
#include "account/phone/LoginInView.h"

#include "account/LoginInData.h"
#include "account/phone/VCodeController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "util/GameTool.h"

#include <regex>

DESCRIBE(LoginInView, brask::uikit::BaseView)

using engine::Button;
using engine::InputField;

void LoginInView::OnCreate() {
    BaseView::OnCreate();
    auto find = [this](const char* name) { return mFrameObj->FindDeep(name); };
    auto onClick = [&](const char* name, const Callback<>& action) {
        auto button = find(name);
        button->Get<Button>()->clicked.Add(action);
        return button;
    };
    mBackButton = onClick("backBtn", {this, &LoginInView::OpenPhoneAndVCodeView});
    mNormalLogin = find("normalLogin");
    mVCode = find("VerifyCode");
    mPhoneNotice = find("phoneNotice");
    mPhoneInput = find("phoneInput")->Get<InputField>();
    mPasswordRect = find("phonePassword");
    mPasswordInput = find("passwordInput")->Get<InputField>();
    mLoginErrorPop = find("LoginErrorPop");
    mVCodeInput = find("VCode")->Get<VCodeController>();
    mLoginBtn = onClick("LoginBtn", {this, &LoginInView::LoginWithPassword});
    mSendMsgBtn = onClick("SendCodeBtn", {this, &LoginInView::SendCode});
    mToPhoneLoginBtn = onClick("phoneLogin", {this, &LoginInView::OpenPhoneAndPasswordView});
    mToVcodeLoginBtn = onClick("verifycodeBtn", {this, &LoginInView::OpenPhoneAndVCodeView});
    onClick("wxLogin", {this, [this] { OpenLoginErrorPop("暂不支持微信登录!"); }});
    // Asks for another code but doesn't start the countdown again; that happens in OpenVCodeView.
    mResendVcodeBtn =
        onClick("resendBtn",
                {this, [this] { SendMessage(GameCustomEvent::Send_Vcode, PhoneNumber()); }})
            ->Get<Button>();

    // The notice stays up until the whole number matches, so it shows from the first digit typed.
    // Any edit also removes the mark that SendCode left on the field.
    mPhoneInput->changed.Add({this, [this](const std::string& phone) {
                                  mPhoneNotice->SetActive(!ValidatePhone(phone));
                                  mPhoneInput->SetWrong("");
                              }});
    mPhoneInput->submitted.Add({this, &LoginInView::Submit});
    mPasswordInput->submitted.Add({this, &LoginInView::Submit});
    mPhoneInput->SetTextSilently(GameTool::GetString("Login_Read_PhoneNumber"));
    // Hidden by hand after the remembered number is filled in, so an empty or outdated number
    // isn't flagged before the user edits it.
    mPhoneNotice->SetActive(false);
    mLoginErrorPop->SetActive(false);
    auto see = find("seeToggle")->Get<engine::Toggle>();
    // Set silently so that ShowPassword doesn't run here, as it would give the password field the
    // focus.
    see->SetOnSilently(false);
    see->changed.Add({this, &LoginInView::ShowPassword});
}

void LoginInView::OnDestroy() {
    BaseView::OnDestroy();
    // Both tweens are started with this view as their owner, and their callbacks touch its nodes,
    // so none may outlive it.
    engine::KillTweens(this);
}

void LoginInView::SetShow(bool isShown) {
    mFrameObj->SetActive(isShown);
    if (isShown && mVCode->IsActive())
        mVCodeInput->Init();
}

std::string LoginInView::PhoneNumber() const { return mPhoneInput->Text(); }
std::string LoginInView::VCode() const { return mVCodeInput->GetCode(); }
std::string LoginInView::Password() const { return mPasswordInput->Text(); }

// -- The number ----------------------------------------------------------------------------------------

bool LoginInView::ValidatePhone(const std::string& phone) {
    // Eleven digits: 13, 15 and 18 take any third digit, 14 takes 3 or 7, and 17 takes 0, 1, 3, 6
    // or 7. So 13912345678 passes and 14512345678 doesn't. The match covers the whole text, so a
    // space or a country prefix fails too.
    static const std::regex mobile("1([385][0-9]|4[37]|7[01367])[0-9]{8}");
    return std::regex_match(phone, mobile);
}

void LoginInView::OpenPhoneAndVCodeView() { SetPasswordMode(false); }
void LoginInView::OpenPhoneAndPasswordView() { SetPasswordMode(true); }

// The two modes are mirror images: the password field, its login button and the link to code mode
// go on together, while the send button and the link to password mode go off. Both modes leave the
// code panel, which is why the countdown ends first.
void LoginInView::SetPasswordMode(bool isOn) {
    ClearTween();
    mBackButton->SetActive(false);
    mVCode->SetActive(false);
    mNormalLogin->SetActive(true);
    mPasswordRect->SetActive(isOn);
    mLoginBtn->SetActive(isOn);
    mSendMsgBtn->SetActive(!isOn);
    mToPhoneLoginBtn->SetActive(!isOn);
    mToVcodeLoginBtn->SetActive(isOn);
}

void LoginInView::Submit(const std::string&) {
    // The password field's visibility is the only record of the mode, so hiding it for another
    // reason would change what Enter does.
    mPasswordRect->IsActive() ? LoginWithPassword() : SendCode();
}

void LoginInView::SendCode() {
    if (ValidatePhone(PhoneNumber()))
        return SendMessage(GameCustomEvent::Send_Vcode, PhoneNumber());
    constexpr auto wrong = "请输入正确的手机号!";
    mPhoneInput->SetWrong(wrong);
    mPhoneNotice->SetActive(true);
    OpenLoginErrorPop(wrong);
}

void LoginInView::LoginWithPassword() {
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::PhoneAndPassword;
    data->mobile = PhoneNumber();
    data->password = Password();
    SendMessage(GameCustomEvent::StartLogin, data);
}

void LoginInView::ShowPassword(bool isShown) {
    // Works on a copy of the rules and changes just the kind, so the field's other rules survive.
    auto rules = mPasswordInput->Rules();
    rules.kind = isShown ? engine::InputKind::Any : engine::InputKind::Password;
    mPasswordInput->SetRules(rules);
    // Tapping the toggle moves the focus away from the field; this brings it back.
    mPasswordInput->Activate();
}

// -- The code ------------------------------------------------------------------------------------------

void LoginInView::OpenVCodeView(const std::string& hint) {
    ClearTween();
    mLoginErrorPop->SetActive(false); // the error was about the number
    // Without a hint the label keeps the text it had.
    if (!hint.empty())
        ShowTranslated(mVCode->Find("Head/More")->Get<engine::Label>(), "这台服务器的验证码是{0}。",
                       {hint});
    mBackButton->SetActive(true);
    mNormalLogin->SetActive(false);
    mVCode->SetActive(true);
    mVCodeInput->Init();
    CountDown();
}

void LoginInView::SetMayResend(bool may) {
    mResendVcodeBtn->SetInteractable(may);
    mResendVcodeBtn->ThisNode().Find("canResend")->SetActive(may);
}

void LoginInView::CountDown() {
    constexpr int seconds = 10;
    SetMayResend(false);
    auto label = mResendVcodeBtn->ThisNode().GetBelow<engine::Label>(Inactive::Include);
    mResendVcodeBtnTween = engine::StartTween(this, seconds, [=, shown = -1](float part) mutable {
        // Counts down in whole seconds: at part 0.26 the remainder is 7.4, which shows as 7. The
        // label is written only when that number changes, and the starting value of -1 makes the
        // first frame write it.
        int left = int(std::lround(seconds * (1 - part)));
        if (std::exchange(shown, left) != left)
            ShowTranslated(label, "重新发送验证码({0})", {ToText(left)});
    });
    auto end = [=, this] {
        ShowTranslated(label, "重新发送验证码");
        SetMayResend(true);
    };
    // In real time: people leave the client to read the message.
    mResendVcodeBtnTween.SetEase(engine::Ease::Linear).SetRealTime().OnComplete({this, end});
}

void LoginInView::ClearTween() { mResendVcodeBtnTween.Kill(); }

// -- What went wrong -----------------------------------------------------------------------------------

void LoginInView::OpenLoginErrorPop(const std::string& msg) {
    // Here the message stays by the cells until the next digit, and the timed pop-up isn't used.
    if (mVCode->IsActive())
        return mVCodeInput->SetWrong(msg);
    constexpr float from = 500, to = 800, rises = 0.3f, stays = 2;
    // errorPopTween holds first the rise and then the wait, so one Kill stops whichever is
    // running. Without it, the timer of an earlier message could hide this one too soon.
    errorPopTween.Kill();
    mLoginErrorPop->SetActive(true);
    ShowTranslated(mLoginErrorPop->GetBelow<engine::Label>(Inactive::Include), msg);
    auto place = [pop = mLoginErrorPop](float y) { pop->Rectangle().SetAnchoredPosition({0, y}); };
    place(from);
    // Moves the pop-up from 500 to 800 in 0.3 seconds, passing 650 when t is 0.5; then it stays
    // for 2 seconds.
    errorPopTween =
        engine::StartTween(this, rises, [=](float t) { place(engine::Mix(from, to, t)); });
    errorPopTween.OnComplete({this, [this] {
                                  errorPopTween = engine::CallLater(
                                      this, stays,
                                      {this, [this] { mLoginErrorPop->SetActive(false); }});
                              }});
}
