/*
 * Signs the user in over two stages. MainLogin asks the gateway for addresses and versions, which
 * OnGateway stores before it starts loading the tables. Login then posts the credentials, makes
 * the account from the reply, and waits for the tables before OnTables runs the caller's action.
 * mlogincomplete holds that action and login_ the request, so that Forget can cut off an attempt
 * at either point.
 */
#include "account/SignIn.h"

#include "account/LoginInData.h"
#include "account/SignInWatch.h"
#include "account/channel/UIChangeAccountControl.h"
#include "commerce/adverts/AdController.h"
#include "config/AppSettings.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CDNConfig.h"
#include "engine/device/Device.h"
#include "engine/web/OwnServers.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "scene/LoadController.h"
#include "social/centre/LocationManager.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(SignIn, Singleton<SignIn>)

using engine::Device;

void SignIn::MainLogin(const Callback<>& action, const Callback<std::string>& erracton) {
    // The gateway is asked only from SetGoogle's callback; until that runs, neither action nor
    // erracton is called.
    MainAccountData::SetGoogle(
        {this, [=, this] {
             WebManager::GetInstance()->MainRequest(
                 {this, [=, this](const Json& gateway) { OnGateway(gateway, action); }},
                 [erracton](const std::string& message) {
                     PalluPlatformSDK::GetInstance()->TaEvent("ServerAssignedAddressErr");
                     erracton(message);
                 });
         }});
}

void SignIn::OnGateway(const Json& gateway, const Callback<>& action) {
    // Without log_open the logging stays as it is; "1" turns it on and any other value turns it
    // off.
    if (!gateway["log_open"].IsNull())
        Log::SetEnabled(gateway["log_open"].AsText() == "1");
    Funnel("Funnel_MainLogin_Success", {{"time", ToText(float(Clock::SinceStart()))}});
    PalluPlatformSDK::GetInstance()->TaEvent("ServerAssignedAddressCom");

    // A value that starts with http is also registered as one of our own servers; version texts
    // are only logged and returned.
    auto take = [&](const char* name) {
        std::string value = gateway[name].AsText();
        Log::Info(std::string(name) + ": " + value);
        if (value.starts_with("http"))
            engine::OwnServers::Add(value);
        return value;
    };
    *PROTOCOLS::URL = take("api_url_app");
    *PROTOCOLS::URL_IP = take("api_url_app_ip"); // "" when there is none
    *PROTOCOLS::VantaEditorUrl = take("api_url_pc");
    *PROTOCOLS::HotFixUrl = take("app_download");
    GameDefine::TargetAppVersion = take("app_version");
    *MainAccountData::table_version = take("table_version");
    *MainAccountData::language_version = take("language_version");
    std::string content = take("cdn_url");
    using MultipleLanguage::MultipleLanguageManager;
    *MultipleLanguageManager::cdn_url = content;

    // Runs after the addresses are stored, so it can already use them, but before the tables are
    // loaded. Login waits for those by itself.
    action();
    MultipleLanguageManager::GetInstance()->InitLoaclConfig(*MainAccountData::language_version);
    CDNConfig::GetInstance()->LoadTable(content, *MainAccountData::table_version);
    CDNConfig::GetInstance()->LoadModelSize(content, *MainAccountData::table_version);
}

// Some networks answer everything with their own page until one has signed in there.
static bool IsRefusal(const Json& reply) {
    // Only a code of the server's own is a refusal: 999995 is one, while a missing code, 0 or 404
    // makes Login ask the user to try again.
    const std::string code = reply["code"].AsText();
    return !code.empty() && code != "0" && code != "404";
}

void SignIn::Login(const Callback<>& action, const Shared<LoginInData>& data,
                   const Callback<Json>& refused) {
    using Account = MainAccountData;
    bool isOfPlatform =
        data->loginType == LoginInData::Platform || data->loginType == LoginInData::Device;
    // Must come before the new action is stored, because Forget clears mlogincomplete and would
    // wipe it.
    Forget();
    mlogincomplete = action;
    *Account::code = isOfPlatform ? data->token : Account::LocalCode();
    std::string pushToken =
        isOfPlatform ? PalluPlatformSDK::GetInstance()->MFireBaseToken() : std::string();
    const std::string place = LocationManager::GetGPSmsg();

    auto failed = [refused](const Json& reply) {
        if (IsRefusal(reply))
            return refused(reply);
        SignInWatch::GetInstance()->Ask("连不上网络", "请检查网络后重试");
    };

    Funnel("Funnel_KavrinSDKLogin_Request_data");
    login_ = WebManager::GetInstance()->HttpPostRequest_Send(
        PROTOCOLS::Login,
        {{"login_type", ToText(data->loginType)},
         {"token", data->token},
         {"firebase_token", pushToken},
         {"mobile", data->mobile},
         {"mobile_code", data->mobile_code},
         {"password", data->password},
         {"login_sub_type", ToText(data->loginSubType)},
         {"code", *Account::code},
         {"nickname", *Account::NickName},
         {"avatar", *Account::Avatar},
         {"gender", *Account::Gender},
         {"country", *Account::Country},
         {"province", *Account::Province},
         {"language_sys", MultipleLanguage::MultipleLanguageManager::GetSystemLanguage()},
         {"city", *Account::City},
         {"device", *Account::Device},
         {"share_id", *Account::ShareId},
         {"scene", *Account::Scene},
         {"extend", data->extend},
         {"v", GameDefine::version},
         {"gps", place}},
        {this,
         [this, failed, place](const Json& reply) {
             // An answered request isn't a login yet: if no account can be made from the reply, it
             // takes the same path as a failed request.
             auto signedIn = MainAccountData::SignIn(reply);
             if (!signedIn) {
                 Log::Error(signedIn.error());
                 return failed(reply);
             }
             if (place.empty())
                 LocationManager::TellOnceKnown();
             LoginCallback(reply);
         }},
        failed, Asking::Quiet | Asking::Nameless);
}

void SignIn::Forget() {
    // Stopping the request keeps a late answer from making an account for an abandoned attempt.
    // The empty callback below takes the place of OnTables for the same reason.
    WebManager::GetInstance()->StopRoutine(login_);
    mlogincomplete = {};
    CDNConfig::GetInstance()->JupdeTableIsOk({});
}

void SignIn::LoginCallback(const Json& reply) {
    Funnel("Funnel_KavrinSDKLogin_Success");
    Funnel("Funnel_Config_Request");
    if (auto loading = LoadController::GetInstance())
        loading->ShowStep("Get Conf...", 0.4f);
    PalluPlatformSDK::GetInstance()->startgetcfg();
    // The tables have been loading since OnGateway, apart from this request, so the rest waits for
    // them here. The guide is copied into the callback because it runs after the reply may be
    // gone.
    CDNConfig::GetInstance()->JupdeTableIsOk(
        {this, [this, guide = reply["user_guide"]] { OnTables(guide); }});
    AdController::GetInstance()->InitCont(AppSettings::Get("advertisement_id"), {});
}

void SignIn::OnTables(const Json& guide) {
    Funnel("Funnel_Config_Success");
    UIChangeAccountControl::TakePhone();
    SendMessage(GameCustomEvent::NewbieGuide_InitNewbieGuide, guide); // where the guide begins
    // The member is emptied before the call, so the action runs once at most and can start another
    // Login without losing that one's action.
    std::exchange(mlogincomplete, {})();
    PalluPlatformSDK::GetInstance()->getcfgcom();
}
