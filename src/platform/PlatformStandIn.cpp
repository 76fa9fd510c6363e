/*
 * Acts out the platform by registering a handler with Device for each method name that the client
 * calls. A handler gets the arguments as a list of Json and, where an answer is due, sends it
 * through Answer to the object that setReceiverName named, so that call has to come before the
 * ones that answer. Payments go on to StoreStandIn, which answers the same way, while adverts and
 * attribution install handlers of their own.
 */
#include "platform/PlatformStandIn.h"

#include "engine/base/MainThread.h"
#include "engine/device/Device.h"
#include "platform/AdvertStandIn.h"
#include "platform/AttributionStandIn.h"
#include "platform/StoreStandIn.h"
#include "ui/dialogs/UniversalHnit.h"

namespace tolvasdk {

using engine::Device;
using Arguments = std::vector<Json>;

// The name of the object that Answer talks to, written by the setReceiverName handler.
static PerWorld<std::string> receiver;

// The message is the name of the listener's method, and the text its data as written json. Methods
// without data leave the text out.
void PlatformStandIn::Answer(const std::string& message, const std::string& text) {
    Device::Tell(*receiver, message, text);
}

// The same user each time, another one for each way to sign in.
static void SignIn(const Arguments& arguments) {
    int type = arguments.at(0).AsInt();
    constexpr int guest = 3;
    // On a device with the id "abc", type 3 gives the user "3-abc" with is_guest 1, and type 1
    // gives "1-abc" with is_guest 0. The one id fills all four identifying fields.
    std::string id = ToText(type) + "-" + Device::Id();
    PlatformStandIn::Answer("onLoginSuccess", Json::Object({{"uid", id},
                                                            {"open_id", id},
                                                            {"channel_user_id", id},
                                                            {"token", id},
                                                            {"userName", ""},
                                                            {"is_guest", int(type == guest)},
                                                            {"msg", ""}})
                                                  .Write());
}

// The keys are names of QXPresetProperties fields; those that aren't listed are simply absent from
// the json. The screen's size is cut to whole numbers, as the record holds ints.
static Json Properties() {
    Vector2 screen = Device::ScreenSize();
    return Json::Object({{"os", Device::System()},
                         {"system_language", Device::Language()},
                         {"screen_width", int(screen.x)},
                         {"screen_height", int(screen.y)},
                         {"device_model", Device::Name()},
                         {"total_memory", 0},
                         {"total_space", 0},
                         {"app_version", Device::AppVersion()},
                         {"device_id", Device::Id()},
                         {"device_level", 0},
                         {"refresh_rate", 60},
                         {"is_simulator", 1}});
}

void PlatformStandIn::Install() {
    // Device wants a Json back from a handler. This wraps the ones that return nothing and gives
    // an empty Json for them; what they have to say comes as a message instead.
    auto on = [](const char* method, auto answer) {
        Device::OnCall(method, [answer](const Arguments& arguments) {
            answer(arguments);
            return Json();
        });
    };
    on("setReceiverName", [](const Arguments& arguments) { *receiver = arguments.at(0).AsText(); });
    on("requestLogin", &SignIn);
    on("requestPay", &StoreStandIn::Pay);
    AdvertStandIn::Install();
    AttributionStandIn::Install();
    // This answer goes to StoreInAppReview by name, not to the receiver set above, since that
    // class waits for it itself.
    on("requestReview",
       [](const Arguments&) { Device::Tell("StoreInAppReview", "OnReviewed", ""); });

    // Whatever always works.
    for (auto [method, message] : {std::pair{"requestInit", "onInitSuccess"},
                                   {"requestExit", "onExitSuccess"},
                                   {"requestLogout", "onLogoutSuccess"},
                                   {"requestGuestUpgrade", "onGuestUpgradeSuccess"},
                                   {"requestNotch", "onNotchFailed"}})
        on(method, [message](const Arguments&) { PlatformStandIn::Answer(message); });

    // The last argument is the link, the address or the path.
    for (const char* method :
         {"sharedApp", "sharedLink", "sharedPictureLocal", "sharedPictureUrl", "sharedVideo"})
        on(method, [](const Arguments& arguments) {
            // Device::Share returning false is taken to mean that the text was copied instead. The
            // check for an empty list is needed because back() on an empty vector is undefined.
            const bool isCopied =
                !Device::Share(arguments.empty() ? "" : arguments.back().AsText());
            // Success is the answer in both cases, so a share on the desktop never ends in cancel
            // or fail.
            PlatformStandIn::Answer("onSharedSuccess");
            if (isCopied) // later, to show in place of the thanks for sharing
                engine::MainThread::Post([] { Toast("已复制链接"); });
        });

    // These are accepted and dropped. They send no message, so nothing may wait for an answer to
    // them.
    for (const char* method :
         {"acceptAgreement", "enableFloatBall", "requestUpdateRole", "requestSetLanguage",
          "setQXSuperProperties", "taEvent", "taUserSet", "taUserSetOnce", "taUserAdd", "logMulti"})
        on(method, [](const Arguments&) {});

    // The caller gets this as the return value and not as a message. It is a Json string that
    // holds written json, so it has to be parsed once more to reach the properties.
    Device::OnCall("getQXPresetProperties",
                   [](const Arguments&) { return Json(Properties().Write()); });
}

} // namespace tolvasdk
