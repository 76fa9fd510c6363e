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
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "scene/LoadController.h"
#include "social/centre/LocationManager.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(SignIn, Singleton<SignIn>)

using engine::Device;

// Some networks answer everything with their own page until one has signed in there.
static bool IsRefusal(const Json& reply) {
    const std::string code = reply["code"].AsText();
    return !code.empty() && code != "0" && code != "404";
}

void SignIn::Login(const Callback<>& action, const Shared<LoginInData>& data,
                   const Callback<Json>& refused) {
    using Account = MainAccountData;
    bool isOfPlatform =
        data->loginType == LoginInData::Platform || data->loginType == LoginInData::Device;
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
    WebManager::GetInstance()->StopRoutine(login_);
    mlogincomplete = {};
    CDNConfig::GetInstance()->JupdeTableIsOk({});
}

void SignIn::LoginCallback(const Json& reply) {
    Funnel("Funnel_KavrinSDKLogin_Success");
    Funnel("Funnel_Config_Request");
    if (auto loading = LoadController::GetInstance())
        loading->ShowStep("正在准备", 0.4f);
    PalluPlatformSDK::GetInstance()->startgetcfg();
    CDNConfig::GetInstance()->JupdeTableIsOk(
        {this, [this, guide = reply["user_guide"]] { OnTables(guide); }});
    AdController::GetInstance()->InitCont(AppSettings::Get("advertisement_id"), {});
}

void SignIn::OnTables(const Json& guide) {
    Funnel("Funnel_Config_Success");
    UIChangeAccountControl::TakePhone();
    SendMessage(GameCustomEvent::NewbieGuide_InitNewbieGuide, guide); // says where one begins
    std::exchange(mlogincomplete, {})();
    PalluPlatformSDK::GetInstance()->getcfgcom();
}
