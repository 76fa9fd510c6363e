// WebManager: asks the API. A request is a form; its reply is an object whose "code" is "0" when it
// worked. Then `completecb` gets it, otherwise `errorcb`. A failed transfer is repeated after a pause; when that
// doesn't help, the user is asked, and the request goes on or ends. The table of paths (Paths.inc) says what must
// not happen twice. That goes out once, and whoever has paid is asked before they pay again.
//
// Without an answer `errorcb` gets null, if the user knows or needn't; an empty object if nobody has told them yet.
//
// Features ask through SharedCall::Ask.
#pragma once

#include "core/Singleton.h"
#include "core/events/EventBus.h"

namespace engine {
class WebForm;
class WebRequest;
} // namespace engine

// What a request does beside asking; join them with |.
enum class Asking {
    Busy = 0,       // the spinner turns until the answer
    Quiet = 1,      // it doesn't
    Nameless = 2,   // without the user's token, as before the login
    MoneyAside = 4, // coins and diamonds in the reply are not for the account
    // It is asked again soon anyway: without an answer it fails, and nobody is to decide.
    Regular = 8
};
constexpr Asking operator|(Asking a, Asking b) { return Asking(int(a) | int(b)); }
constexpr bool Has(Asking all, Asking one) { return (int(all) & int(one)) != 0; }

class WebManager final : public BaseManager<WebManager> {
    DESCRIBED(WebManager)

    // Seconds for one transfer. One with files in it may take longer, as long as something moves.
    float timeout = 15;
    static constexpr int reconnectionTime = 5; // attempts; three times as many at the gateway
    static constexpr float Pause = 0.5f;  // after the first one, and twice as long after each more
    static constexpr float Patience = 20; // seconds after which there is no further one

    // -- What the user is to know, on Watcher --------------------------------------------------------
    static constexpr Event<float, std::string> Says{"WebManager.Says"}; // for some seconds
    static constexpr Event<> LacksMoney{"WebManager.LacksMoney"};
    // What was paid for the last time, "Your last gift", say, got no answer, which may have been a yes. True if another one
    // is to go out.
    static constexpr Event<std::string, Callback<bool>> MayBeSecond{"WebManager.MayBeSecond"};
    static constexpr Event<> LostMoney{
        "WebManager.LostMoney"}; // an answer that may have told of some
    static constexpr Event<> NoAnswer{"WebManager.NoAnswer"}; // requests wait for one of these two:
    void TryAgain();
    void GiveUp();
    // Whether the user knows by one of these why `errorcb` got this.
    static bool HasSaidWhy(const Json& refusal);
    static bool IsForMoney(const Json& refusal); // there is too little
    // Whether it says anything of what was asked for: not that the login has ended, say.
    static bool IsAboutRequest(const Json& refusal);

    // While one that goes in turn (PROTOCOLS.h) has no answer, what the server tells may be of before it.
    static bool IsAnyInTurn(const std::string& path);

    // Within an answer: when it was asked for. It knows nothing of what has changed since then; see Meanwhile. Anywhere
    // else it is now.
    static double AskedAt();

    Routine HttpPostRequest_Send(const std::string& protocol,
                                 const Map<std::string, std::string>& param,
                                 const Callback<Json>& completecb, const Callback<Json>& errorcb,
                                 Asking how = Asking::Busy);

    // Values are texts, ints, bytes (std::vector<std::uint8_t>, sent as a file) or none.
    using Values = Map<std::string, Any>;
    void HttpPostRequest_SendByte(const std::string& protocol, const Values& param,
                                  const Callback<Json>& completecb, const Callback<Json>& errorcb,
                                  Asking how = Asking::Busy);

    // A form of the caller's own, with the "token" in it.
    void HttpPostRequest_SendByte(const std::string& protocol, const engine::WebForm& form,
                                  const Callback<Json>& completecb, const Callback<Json>& errorcb,
                                  Asking how = Asking::Busy);

    // -- With a single attempt: `errorcb` gets null when nothing came back ---------------------------
    // A routine to wait for.
    Routine HttpPostRequestIEnumerator_Send(const std::string& protocol,
                                            const Map<std::string, std::string>& param,
                                            const Callback<Json>& completecb,
                                            const Callback<Json>& errorcb,
                                            Asking how = Asking::Busy);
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
    void ForgetMainRequest(); // nobody hears of it any more

private:
    struct NetData;
    static void RefuseSecond(const NetData& data);
    Shared<engine::WebRequest> Attempt(const NetData& data) const;
    Routine PostRequest(NetData data);
    void onHttpRequestComplete(const NetData& data, const Json& reply);
    Routine PostMainRequest(Callback<Json> complete, Callback<std::string> erroe);
    // Whether to try again, once somebody has said so.
    using Decision = std::shared_ptr<std::optional<bool>>;
    Decision AskUser();
    void Decide(bool tryAgain);

    Decision open_; // what all wait for that got no answer
    Routine launch_;
};
