// The part of WebManager that asks the launch gateway.
#include "config/GameDefine.h"
#include "engine/device/Device.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "platform/PalluPlatformSDK.h"
#include "util/GameTool.h"

using engine::WebRequest;

static engine::WebForm LaunchForm() {
    engine::WebForm form;
    std::string system = engine::Device::System();
    form.Add("channel", GameDefine::channel)
        .Add("version", GameDefine::version)
        .Add("imei", GameDefine::imei)
        .Add("device_id", GameTool::GetAndroidPhoneUnid())
        .Add("sys", system)
        .Add("app_version", system == "ios" ? GameDefine::iosver : GameDefine::andver);
    return form;
}

// Checks the answer, as some servers send a page of their own when something is wrong.
static Result<Json> Gateway(const WebRequest& request) {
    if (!request.Succeeded())
        return engine::Failure(request.Error());
    // A body that isn't JSON becomes an empty Json here, so it fails at the first name below like
    // an answer that lacks the gateway.
    Json gateway = Json::Parse(request.Body()).value_or(Json())["gateway"];
    for (const char* name : {"api_url_app", "api_url_pc", "table_version", "language_version",
                             "app_version", "app_download", "cdn_url"})
        if (gateway[name].IsNull())
            return engine::Failure(Format("the reply has no gateway with \"{0}\"", name));
    return gateway;
}

void WebManager::ForgetMainRequest() { StopRoutine(launch_); }

void WebManager::MainRequest(const Callback<Json>& complete, const Callback<std::string>& erroe) {
    // Ends a request that is still running, so that two loops don't call back side by side.
    ForgetMainRequest();
    launch_ = StartRoutine(PostMainRequest(complete, erroe));
}

// Takes the callbacks by value, as the routine goes on after MainRequest has returned. `erroe` is
// called after each failed attempt, `complete` at most once, and then the routine ends.
Routine WebManager::PostMainRequest(Callback<Json> complete, Callback<std::string> erroe) {
    std::vector<std::string> addresses = PROTOCOLS::MainURLs();
    if (addresses.empty())
        throw Error("the settings name no gateways");
    double start = Clock::SinceStart();
    // Goes round the addresses: with three of them, attempts 1 to 4 ask the first, second, third
    // and first again.
    for (int attempt = 1;; ++attempt) {
        const std::string& address = addresses[(attempt - 1) % addresses.size()];
        Log::Info("当前使用网关地址:" + address);
        auto request = WebRequest::Post(address, LaunchForm());
        request->maxSize = WebRequest::LongestText;
        request->timeout = timeout;
        request->mayRepeat = true;
        co_await request->Send();
        Result<Json> gateway = Gateway(*request);
        // An empty message stands for success. The time counts from the first attempt, with all
        // pauses and the wait for the user in it.
        auto report = [&](const std::string& message) {
            PalluPlatformSDK::GetInstance()->RequestReport(
                address, message.empty(), message, float(Clock::SinceStart() - start), attempt);
        };
        if (gateway) {
            report("");
            complete(*gateway);
            co_return;
        }
        Log::Error(address + ": " + gateway.error());
        erroe(gateway.error());
        report(gateway.error());
        // If reconnectionTime were 2, the user would be asked after attempts 6, 12 and so on. The
        // question takes the place of the pause when both are due; a no ends the routine without
        // another callback.
        if (attempt % (3 * reconnectionTime) == 0) {
            Decision decision = AskUser();
            co_await Until([=] { return decision->has_value(); });
            if (!**decision)
                co_return;
        } else if (attempt % addresses.size() == 0) { // all of them
            // Only after a whole round: with three addresses, a failure of the first or second
            // leads straight to the next one.
            co_await RealSeconds(Pause);
        }
    }
}
