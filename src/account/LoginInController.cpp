/*
 * Turns UI messages into a sign-in attempt and carries it through to the first scene. LoginStart
 * picks the way in: official builds go to a platform screen, others try the stored phone and token
 * and fall back to the phone view. IEWebControllerLogin then starts the watch, sends the request,
 * and on success builds the scene and stores the new token; a refusal leads back to the phone
 * view. mLoginView is shared by these steps and may be empty, so code tests it or calls
 * OpenPhoneView before using it.
 */
#include "account/LoginInController.h"

#include "account/FirstScene.h"
#include "account/SignIn.h"
#include "account/SignInWatch.h"
#include "account/channel/UIChangeAccountControl.h"
#include "account/channel/UIChannelLogin.h"
#include "account/link/ReconnectController.h"
#include "account/phone/LoginInView.h"
#include "avatar/CustomManager.h"
#include "config/GameDefine.h"
#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "scene/LoadController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(LoginDataModel, brask::uikit::BaseModel)
DESCRIBE(LoginProxy, brask::uikit::BaseProxy)
DESCRIBE(LoginInController, brask::uikit::BaseController)

using brask::uikit::Emvc;
using brask::uikit::UIManager;
using engine::Device;

constexpr const char *StoredPhone = "local_phone", *StoredToken = "local_token";

void LoginInController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_LOGIN_VIEW, {this, &LoginInController::OnOpenLoginView});
    // CheckLocal reaches StartLogin through this message too: without the binding it would return
    // true and nobody would sign in.
    BindMsg(GameCustomEvent::StartLogin, {this, &LoginInController::StartLogin});
    BindMsg(GameCustomEvent::Check_Login_VCode, {this, &LoginInController::CheckVcode});
    BindMsg(GameCustomEvent::Send_Vcode, {this, &LoginInController::SendVCode});
}

// -- Choosing the way ----------------------------------------------------------------------------------

void LoginInController::OnOpenLoginView() {
    if (GameDefine::closeStartDialog)
        if (auto called = Device::Call("hideDialog"); !called)
            Log::Warning(called.error());
    LoginStart();
}

// CheckLocal does more than check: when it returns true the login has already been sent, so no
// view is opened here.
void LoginInController::LoginStart() {
    if (StartSwitches::Now().IsOfficialLogin) {
        if (UIChangeAccountControl::MustAskHowToSignIn()) {
            // The loading screen is closed on the paths where the user must choose or type
            // something; the channel-login path leaves it as it is.
            LoadController::GetInstance()->CloseView();
            return SendMessage(GameCustomEvent::Open_ChangeAccountView, LoginFun::login);
        }
        Funnel("Funnel_ChannelLogin_start");
        SendMessage(GameCustomEvent::OPEN_ChannelLogin_VIEW);
    } else if (!CheckLocal()) {
        LoadController::GetInstance()->CloseView();
        if (mLoginView)
            mLoginView->Show();
        OpenPhoneView();
    }
}

bool LoginInController::CheckLocal() {
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::StoredAccount;
    data->mobile = GameTool::GetString(StoredPhone);
    data->token = GameTool::GetString(StoredToken);
    // Both halves are needed: a stored phone with an empty token returns false, and LoginStart
    // opens the phone view.
    if (data->mobile.empty() || data->token.empty())
        return false;
    SendMessage(GameCustomEvent::StartLogin, data);
    return true;
}

// As the user left it.
void LoginInController::OpenPhoneView() {
    // A view is pushed only while mLoginView is empty, so a second one is never stacked on the
    // first.
    if (mLoginView)
        return mLoginView->SetShow(true);
    mLoginView = UIManager::Inst()->PushView(EnumUIView::LoginInView).As<LoginInView>();
}

// SignInWatch::GoBack comes here when there is no account yet. A channel-login view that is still
// open is told of the abandoned attempt instead of getting another screen over it.
void LoginInController::OpenWaysToSignIn() {
    if (!StartSwitches::Now().IsOfficialLogin)
        OpenPhoneView();
    else if (Emvc::Inst()->ViewMgr()->IsShowView(EnumUIView::ChannelLoginView))
        UIChannelLogin::GetInstance()->OnGivenUp();
    else
        SendMessage(GameCustomEvent::Open_ChangeAccountView, LoginFun::login);
}

// -- Signing in with a phone ---------------------------------------------------------------------------

void LoginInController::StartLogin(const Any& message) {
    // A payload of another type becomes null and ends in the error popup below.
    auto data = message.TryAs<Shared<LoginInData>>().value_or(nullptr);
    if (!data || data->loginType == LoginInData::PhoneAndPassword) {
        // The popup belongs to the view, which may not exist until this call has made it.
        OpenPhoneView();
        mLoginView->OpenLoginErrorPop(data ? "暂不支持手机+密码登录！" : "无法登录");
        return;
    }
    // What is typed in the view replaces the number and code that came with the message; without a
    // view the message's own values are sent.
    if (data->loginType == LoginInData::PhoneAndCode && mLoginView) {
        data->mobile = mLoginView->PhoneNumber();
        data->mobile_code = mLoginView->VCode();
    }
    // Hidden and not closed, so that LoginError can bring it back with its contents; success
    // closes it.
    if (mLoginView)
        mLoginView->SetShow(false);
    IEWebControllerLogin(data);
}

// This is also the retry callback, so it must be able to run again from its first line. Each retry
// shares the same data object, including what SaveToLocal has changed in it.
void LoginInController::IEWebControllerLogin(const Shared<LoginInData>& data) {
    PalluPlatformSDK::GetInstance()->TaEvent("fristloadui");
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    // The watch must begin before the request: otherwise SignInWatch::Ask would take the user to
    // be in the world already and offer a reconnection instead of this login.
    SignInWatch::GetInstance()->Begin({this, [this, data] { IEWebControllerLogin(data); }});
    LoadController::GetInstance()->ShowStep("Login  WEB Server...", 0.2f);
    LoadController::GetInstance()->PreStart({this, &LoginInController::FirstToHome});
    SignIn::GetInstance()->Login({this,
                                  [this, data] {
                                      CreateInitScene(FirstScene::TakeAccount());
                                      // There is no view when the stored account signed in without
                                      // one being opened.
                                      if (mLoginView)
                                          UIManager::Inst()->CloseView(mLoginView);
                                      SaveToLocal(data);
                                  }},
                                 data, {this, &LoginInController::LoginError});
}

// The token stored is the one from the server's reply, not the one that was sent. The data is
// changed as well because the retry callback holds it: a type 2 login with a code becomes type 1
// with the new token.
void LoginInController::SaveToLocal(const Shared<LoginInData>& data) {
    GameTool::SetString(StoredPhone, data->mobile);
    GameTool::SetString(StoredToken, MainAccountData::Instance()->token);
    data->loginType = LoginInData::StoredAccount; // a code works once: another try uses the token
    data->token = std::string(MainAccountData::Instance()->token);
    data->mobile_code.clear();
}

// The user gets back to the phone view, to try again.
void LoginInController::LoginError(const Json& error) {
    static const Map<std::string, std::string> texts = {
        {"999989", "密码错误"},
        {"999990", "用户未设置密码"},
        {"999991", "手机号码不存在"},
        {"999992", "手机号码缺失"},
        {"999993", "登录密码缺失"},
        {"999994", "必要参数缺失"},
        {"999995", "短信验证码校验失败"},
        {"999996", "短信验证码缺失"},
        {"999997", "token缺失"},
        {"999998", "登陆失效,请重新登陆"},
        {"999999", "token校验失败,非法操作"},
    };
    const std::string* known = texts.Get(error["code"].AsText());
    std::string message = error["message"].AsText();
    UniversalHnit::Hide(); // the dialog below says it
    // Stops the watch's timer, which would otherwise lay its question over the phone view later.
    SignInWatch::GetInstance()->End();
    LoadController::GetInstance()->CloseView();
    OpenPhoneView();
    // The client's own text for a code wins, then the server's message, then a general one. Code
    // 999995 shows 短信验证码校验失败 whatever the message says; an unknown code with an empty message
    // shows 登录失败！
    mLoginView->OpenLoginErrorPop(known ? *known : message.empty() ? "登录失败！" : message);
    GameTool::SetString("token", "");
    GameTool::SetString("userInfo", "");
}

// -- The way into the world ----------------------------------------------------------------------------

void LoginInController::CreateInitScene(const std::string& mould_id) {
    CameraController::GetInstance()->Init();
    // Either condition leads to role creation, and then no guide room is looked up.
    if (mould_id.empty() || StartSwitches::Now().mShouldCreateRole)
        return FirstScene::LoadGame(&FirstScene::OpenRoleCreate);

    Callback<> toHome = [] {
        // Nested so that the loading is reported done, and the camera shown, only after the player
        // has been preloaded.
        CustomManager::Instance()->PreloadPlayer([] {
            LoadController::GetInstance()->PreLoadOk(true);
            FirstScene::ShowCamera();
        });
    };
    std::string guideRoom = FirstScene::GuideRoom();
    if (guideRoom.empty())
        FirstScene::LoadGame(toHome);
    else
        FirstScene::EnterGuideRoom(guideRoom, {}, toHome);
}

void LoginInController::FirstToHome() { SendMessage(GameCustomEvent::GameRenconnectTip); }

// -- Codes ---------------------------------------------------------------------------------------------

void LoginProxy::SendCode(const std::string& mobile, const Callback<bool>& completeCb) {
    // ToldCode is set before completeCb runs, because SendVCode reads it in that callback. A reply
    // without the number 1 in send_res and a failed request both arrive as false.
    SharedCall::Ask(
        PROTOCOLS::codeSend, {{"mobile", mobile}},
        [completeCb](const Json& reply) {
            *ToldCode = reply["mobile_code"].AsText();
            completeCb(reply["send_res"].Write() == "1"); // a number: "1" is something else
        },
        [completeCb](const Json&) { completeCb(false); }, Asking::Nameless);
}

void LoginInController::SendVCode(const Any& phone) {
    std::string number = phone.TryAs<std::string>().value_or("");
    LoginProxy::SendCode(number, {this, [this, number](bool isSent) {
                                      // The answer can come after the view has gone, for example
                                      // once a login has succeeded; it is dropped then.
                                      if (!mLoginView)
                                          return;
                                      if (!isSent)
                                          return mLoginView->OpenLoginErrorPop("短信验证发送失败!");
                                      mLoginView->OpenVCodeView(*LoginProxy::ToldCode);
                                      *Login_Read_PhoneNumber = number;
                                  }});
}

// Its digits are a secret.
void LoginInController::CheckVcode(const Any& code) {
    // The code 123456 is logged as "code : 6 digits"; a payload that isn't text gives 0.
    Log::Info(Format("code : {0} digits", code.TryAs<std::string>().value_or("").size()));
}

// -- The store -----------------------------------------------------------------------------------------

void LoginInController::JumpAndroidMarketShop(const std::string& appPackage,
                                              const std::string& marketPackage) {
    auto opened = Device::Call("startActivity", "android.intent.action.VIEW",
                               "market://details?id=" + appPackage, marketPackage);
    // The client exits only when the store page could be opened; after a failure it keeps running.
    if (!opened)
        return Log::Warning(opened.error());
    ReconnectController::ExitGame();
}
