// WebManager: asks the API. A request is a form; its reply is an object whose "code" is "0" when it
// worked. Then `completecb` gets it, otherwise `errorcb`; after a failed transfer neither is called:
// it is repeated, and in the end the user is told to start anew.
//
//   WebManager::GetInstance()->HttpPostRequest_Send(
//       PROTOCOLS::giftsSend, {{"uid", uid}, {"gifts_num", ToText(number)}},
//       {this, &GiftProxy::OnSent}, {}, true, true, true);
//
// `isshowloading` shows the spinner meanwhile, `hasToken` says who asks (all but the login does), and
// `isCalculateMoney` puts coins and diamonds that the reply brings on the account.
#pragma once

#include "core/Singleton.h"

namespace engine {
class WebForm;
}
struct LoginInData;

class WebManager final : public BaseManager<WebManager> {
    DESCRIBED(WebManager)

    static constexpr float timeout = 15;       // seconds for one transfer
    static constexpr int reconnectionTime = 5; // attempts; three times as many at the gateway

    void HttpPostRequest_Send(const std::string& protocol,
                              const Map<std::string, std::string>& param,
                              const Callback<Json>& completecb, const Callback<Json>& errorcb,
                              bool isshowloading, bool hasToken, bool isCalculateMoney);

    // Values are texts, ints, bytes (std::vector<std::uint8_t>, sent as a file) or none.
    using Values = Map<std::string, Any>;
    void HttpPostRequest_SendByte(const std::string& protocol, const Values& param,
                                  const Callback<Json>& completecb, bool isshowloading,
                                  bool hasToken, bool isCalculateMoney) {
        HttpPostRequest_SendByte(protocol, param, completecb, {}, isshowloading, hasToken,
                                 isCalculateMoney);
    }
    void HttpPostRequest_SendByte(const std::string& protocol, const Values& param,
                                  const Callback<Json>& completecb, const Callback<Json>& errorcb,
                                  bool isshowloading, bool hasToken, bool isCalculateMoney);

    // A form of the caller's own, with the "token" in it.
    void HttpPostRequest_SendByte(const std::string& protocol, const engine::WebForm& form,
                                  const Callback<Json>& completecb, bool isshowloading,
                                  bool isCalculateMoney, const Callback<Json>& errorcb = {}) {
        HttpPostRequest_SendByteWithError(protocol, form, completecb, errorcb, isshowloading,
                                          isCalculateMoney);
    }
    void HttpPostRequest_SendByteWithError(const std::string& protocol, const engine::WebForm& form,
                                           const Callback<Json>& completecb,
                                           const Callback<Json>& errorcb, bool isshowloading,
                                           bool isCalculateMoney);

    // -- With a single attempt, whose failure nobody hears of ----------------------------------------
    // A routine to wait for.
    Routine HttpPostRequestIEnumerator_Send(const std::string& protocol,
                                            const Map<std::string, std::string>& param,
                                            const Callback<Json>& completecb, bool isshowloading,
                                            bool hasToken, bool isCalculateMoney);
    void UploadFileImage(const std::string& protocol, const std::string& fname, std::string bytes,
                         const Callback<Json>& completecb, const Callback<Json>& errorcb,
                         const std::string& partName);
    void UploadFileVideo(const std::string& protocol, const std::string& fname, std::string video,
                         std::string image, const Callback<Json>& completecb,
                         const Callback<Json>& errorcb);

    // -- The start -----------------------------------------------------------------------------------
    // Asks the launch gateway where everything is. `complete` gets the "gateway" of its reply once,
    // `erroe` what went wrong with each attempt.
    void MainRequest(const Callback<Json>& complete, const Callback<std::string>& erroe);
    // `action` runs once the account is there and the tables are loaded.
    void Login(const Callback<>& action, const Shared<LoginInData>& data,
               const Callback<Json>& errorcb);

private:
    struct NetData;
    Routine PostRequest(NetData data);
    void onHttpRequestComplete(const NetData& data, const std::string& body);
    static void GiveUp(); // the user can only start the client anew
    Routine PostMainRequest(Callback<Json> complete, Callback<std::string> erroe);
    void LoginCallback(const Json& reply);
    void OnTables(const Json& guide);

    Callback<> mlogincomplete;
};
