#include "server/WebController.h"

#include "account/SignIn.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CDNConfig.h"
#include "engine/web/OwnServers.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"

DESCRIBE(WebController, CSingletion<WebController>)

void WebController::MainLogin(const Callback<>& action, const Callback<std::string>& erracton) {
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

void WebController::OnGateway(const Json& gateway, const Callback<>& action) {
    if (!gateway["log_open"].IsNull())
        Log::SetEnabled(gateway["log_open"].AsText() == "1");
    Funnel("Funnel_MainLogin_Success", {{"time", ToText(float(Clock::SinceStart()))}});
    PalluPlatformSDK::GetInstance()->TaEvent("ServerAssignedAddressCom");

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

    action();
    MultipleLanguageManager::GetInstance()->InitLoaclConfig(*MainAccountData::language_version);
    CDNConfig::GetInstance()->LoadTable(content, *MainAccountData::table_version);
    CDNConfig::GetInstance()->LoadModelSize(content, *MainAccountData::table_version);
}

void WebController::Login(const Callback<>& action, const Shared<LoginInData>& data,
                          const Callback<Json>& errorcb) {
    SignIn::GetInstance()->Login(action, data, errorcb);
}
