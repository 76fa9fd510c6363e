// The part of UIChannelLogin that signs in: with the publisher's platform first, then with our server.
#include "account/FirstScene.h"
#include "account/SignIn.h"
#include "account/SignInWatch.h"
#include "account/channel/ChannelLoginController.h"
#include "account/channel/UIChangeAccountControl.h"
#include "account/channel/UIChannelLogin.h"
#include "config/AppSettings.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/data/Encode.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "scene/LoadController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

using brask::uikit::Emvc;

// Preferences with the platform's open_id and the whole user as JSON. They are written and emptied
// as a pair, and newLogin uses them only if both are filled. UIChangeAccountControl::TakePhone
// names the same keys among those it keeps, so a new name is needed there too.
constexpr const char *StoredToken = "token", *StoredUser = "userInfo";

// -- The platform --------------------------------------------------------------------------------------

void UIChannelLogin::newLogin(const Ref<ChannelLoginView>&) {
    auto channel = ChannelLoginController::GetInstance();
    // Taken over before LoginFun, which passes mLoginType on to the platform.
    mLoginType = channel->LoginType;
    std::string token = GameTool::GetString(StoredToken), user = GameTool::GetString(StoredUser);
    // A choice outranks what is stored: after a tap on Google the platform is asked, even if a
    // token from an earlier login is there.
    if (channel->isChosen || token.empty() || user.empty())
        return LoginFun();
    // Both steps are counted though the platform isn't asked, so a stored login passes the same
    // steps of the funnel as a fresh one.
    Funnel("Funnel_PalluSDKLogin_Request");
    Funnel("Funnel_PalluSDKLogin_Success");
    NewLoginFun(token, user);
}

void UIChannelLogin::LoginFun() {
    if (mIsLoadClick)
        return;
    mIsLoadClick = true;
    Funnel("Funnel_PalluSDKLogin_Request");
    if (*UILoading::isshowloadui) // otherwise the platform's own pages show
        WatchSignIn();
    // The timer of an earlier login would clear the mark too soon: with logins at 0 and 2 seconds
    // it would fire at 3, one second into the second login.
    guard_.Kill();
    // Only the mark is cleared after 3 seconds. The platform's login isn't cancelled, and its
    // answer is still taken.
    guard_ = engine::CallLater(this, 3, {this, [this] { mIsLoadClick = false; }});
    PalluPlatformSDK::GetInstance()->Login(mLoginType, {this, &UIChannelLogin::palluLoginSuccess},
                                           {this, &UIChannelLogin::palluLoginFail});
}

// Comes from LoginFun, or from the SignedIn event by way of ChannelLoginController. In the second
// case mLoginType is still what was set last.
void UIChannelLogin::palluLoginSuccess(const Shared<tolvasdk::UserInfo>& user) {
    Funnel("Funnel_PalluSDKLogin_Success");
    auto channel = ChannelLoginController::GetInstance();
    // The choice is used up, so the next newLogin may take the stored login again.
    channel->isChosen = false;
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::Platform;
    data->loginSubType = channel->LoginSubType;
    data->token = user->open_id;
    data->extend = engine::ToJson(user).Write();
    const bool isGuest = mLoginType == Guest; // guests are found again by their phone
    // For a guest both keys are emptied, which sends the next newLogin to the platform instead of
    // to NewLoginFun.
    GameTool::SetString(StoredToken, isGuest ? "" : data->token);
    GameTool::SetString(StoredUser, isGuest ? "" : data->extend);
    onLoginSuccess(data);
}

void UIChannelLogin::palluLoginFail(const Shared<tolvasdk::ErrorMsg>&) {
    // A tap can start another login at once, without waiting for guard_.
    mIsLoadClick = false;
    SignInWatch::GetInstance()->End();
    LoadController::GetInstance()->CloseView(); // of the start: the user can choose another way
}

// "Try again" also works when this screen is gone.
void UIChannelLogin::WatchSignIn() {
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    SignInWatch::GetInstance()->Begin([] { SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW); });
}

// -- Our server ----------------------------------------------------------------------------------------

void UIChannelLogin::NewLoginFun(const std::string& token, const std::string& extend) {
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::Platform;
    data->token = token;
    data->extend = extend;
    onLoginSuccess(data);
}

void UIChannelLogin::deviceLogin(const std::string& device_id, const std::string& bundle_id) {
    std::string sign = EncryptMD5_32(bundle_id + device_id + AppSettings::Get("device_login_salt"));
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::Device;
    data->token = device_id;
    data->extend = Json::Object({{"bundle_id", bundle_id}, {"sign", sign}}).Write();
    onLoginSuccess(data);
}

std::string UIChannelLogin::EncryptMD5_32(const std::string& text) {
    return engine::ToUpper(engine::ToHex(engine::Md5(text)));
}

// Every kind of login meets here with its data filled in. From here on the server decides, and the
// answer goes to OnServerLogin or OnServerRefusal.
void UIChannelLogin::onLoginSuccess(const Shared<LoginInData>& data) {
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
    // LoginFun may have done this already for the platform's part, but a stored login comes here
    // without it.
    WatchSignIn();
    LoadController::GetInstance()->ShowStep("Login  WEB Server...", 0.2f);
    LoadController::GetInstance()->PreStart({});
    Funnel("Funnel_KavrinSDKLogin_Request");
    SignIn::GetInstance()->Login({this, &UIChannelLogin::OnServerLogin}, data,
                                 {this, &UIChannelLogin::OnServerRefusal});
}

void UIChannelLogin::OnServerLogin() {
    // An empty id stands for an account without a role: the funnel gets "0" for it, and
    // CreateInitScene leads to the creation of one.
    std::string mouldId = FirstScene::TakeAccount();
    Funnel("Funnel_ConnectServer_Success", {{"dir", mouldId.empty() ? "0" : "1"}});
    CreateInitScene(mouldId);
    Emvc::Inst()->ViewMgr()->CloseView(EnumUIView::ChannelLoginView);
    SendMessage(GameCustomEvent::Close_ChangeAccountView);
}

// Any other refusal may pass. Without what is stored, the next start would make a new guest.
static bool IsAboutToken(const std::string& code) {
    return code == "999997" || code == "999998" || code == "999999";
}

void UIChannelLogin::OnServerRefusal(const Json& reply) {
    // Ended first, so that the watch doesn't ask about a wait that is over.
    SignInWatch::GetInstance()->End();
    LoadController::GetInstance()->CloseView();
    mIsLoadClick = false;
    std::string code = reply["code"].AsText(), message = reply["message"].AsText();
    // The code is shown in any case: message "Busy" with code "17" gives "Busy:17" if the
    // translation leaves it as it is, and an empty message gives just "17".
    const std::string why = message.empty() ? code : Translated(message) + ":" + code;
    CustomUtils::BobAlter(Translated("登录失败") + "\n" + why);
    // With "999998" both keys are emptied, so the next newLogin asks the platform, and the phone
    // is marked as one where the user must choose how to sign in. With "500" the stored login
    // stays for another try.
    if (IsAboutToken(code)) {
        GameTool::SetString(StoredToken, "");
        GameTool::SetString(StoredUser, "");
        UIChangeAccountControl::AskHowToSignIn();
    }
    Funnel("Funnel_KavrinSDKLogin_Fail", {{"code", code}, {"message", message}});
}

// -- The way into the world ----------------------------------------------------------------------------

// The login screen is gone before the scene is there, and this with it, so nothing here needs `this`.
void UIChannelLogin::CreateInitScene(const std::string& mould_id) {
    CameraController::GetInstance()->Init();
    Funnel("Funnel_ConnectServer_AccountJupde", {{"mould_id", mould_id}});
    // An id of nothing but blanks counts as none.
    bool isNew = engine::Trim(mould_id).empty();
    Funnel(isNew ? "Funnel_NewUser_NoMouldId_Start" : "Funnel_NewUser_HaveMouldId_Start",
           {{"mould_id", mould_id}});

    // Three ways lead on from here: a new account loads the game and creates a role, one with a
    // guide room enters that, and the rest load the game and go home. A new account isn't checked
    // for a guide room.
    std::string guideRoom = isNew ? "" : FirstScene::GuideRoom();
    if (!guideRoom.empty())
        return FirstScene::EnterGuideRoom(
            guideRoom, [] { LoadController::GetInstance()->PreLoadOk(false); },
            &UIChannelLogin::ToHome);
    Funnel("Funnel_NewUser_GameScene_Start");
    // isNew is copied into the callback, so it still holds if loading ends after this method has
    // returned.
    FirstScene::LoadGame([isNew] {
        Funnel("Funnel_NewUser_GameScene_Success");
        if (!isNew)
            return ToHome();
        // Only ToHome passes true here; the guide room passes false as well.
        LoadController::GetInstance()->PreLoadOk(false);
        FirstScene::OpenRoleCreate();
    });
}

// Also handed to EnterGuideRoom as a callback, which works because it is static.
void UIChannelLogin::ToHome() {
    LoadController::GetInstance()->PreLoadOk(true);
    Funnel("Funnel_NewUser_EnterMainView");
    // CreateInitScene did this before the scene was loaded; now it is done again with the scene
    // there.
    CameraController::GetInstance()->Init();
    FirstScene::ShowCamera();
}
