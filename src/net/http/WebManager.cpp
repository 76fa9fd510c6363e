#include "net/http/WebManager.h"

#include "assets/cache/PTController.h"
#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "engine/base/Worker.h"
#include "engine/data/Checksum.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/Payments.h"
#include "net/http/WithoutGaps.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/stack/UILoading.h"
#include "util/GameTool.h"

#include <map>

DESCRIBE(WebManager, BaseManager<WebManager>)

using engine::WebForm;
using engine::WebRequest;

constexpr const char* ForUser = "999985"; // a refusal whose message they are to read

static Json Unsaid() { return Json::Object(); } // in place of an answer

// What may have been done without an answer; when, in Clock::SinceStart().
static PerWorld<std::map<std::string, double>> unanswered;

// One request, over all its attempts.
struct WebManager::NetData {
    std::string protocol;
    WebForm form; // of the caller; token and device are added to each attempt
    Callback<Json> completecb, errorcb;
    Asking how = Asking::Busy;
    bool isRepeated = true; // after a failure; what becomes of it is reported
    double curs = Clock::SinceStart();
    int times = 1;        // the attempt that runs
    double asked = curs;  // when it began
    bool wasLost = false; // an earlier one, which may have been a yes

    std::string Address() const { return PROTOCOLS::GetURL(times > 1) + protocol; }
    bool Is(Asking one) const { return Has(how, one); }
    WhenLost Kind() const { return PROTOCOLS::Find(protocol).whenLost; }
    const char* Paid() const { return PROTOCOLS::Find(protocol).paid; }
    bool IsOnce() const { return isRepeated && Kind() == WhenLost::Once; }
    bool IsGone() const { return isRepeated && Kind() == WhenLost::Gone; }
    // A show of some minutes has tens of megabytes of text.
    bool IsLong() const {
        return form.HasFile() || protocol == PROTOCOLS::showSave || protocol == PROTOCOLS::showData;
    }
    // Counts requests that go in turn, too, as saving a scene may cost something.
    bool MayChangeMoney() const { return isRepeated && Kind() != WhenLost::Again && !IsLong(); }
    bool MayArriveTwice() const { return isRepeated && !IsOnce(); }
    bool MayRepeat() const { return MayArriveTwice() && !Is(Asking::Regular); }
    // Two requests with the same text count as the same deed. For purchases that is the path alone: before trying
    // again, users may change a word to their friend, or take something out of the cart.
    std::string Deed() const {
        std::string deed = protocol;
        if (!Paid())
            for (const auto& field : form.Fields())
                deed += " " + ToText(engine::Checksum(field->value));
        return deed;
    }
    // Whether the same deed got no answer a short while ago. Much later, the user wants another one.
    bool MayBeSecond() const {
        constexpr double patience = 600;
        if (unanswered->empty())
            return false;
        const auto lost = unanswered->extract(Deed());
        return lost && Clock::SinceStart() < lost.mapped() + patience;
    }
    void OnLost() const {
        if (IsOnce() && Is(Asking::Quiet)) // nobody waits for the answer, and it costs nothing
            return;
        if (MayChangeMoney())
            Watcher::Dispatch(LostMoney);
        if (Paid() || IsGone())
            (*unanswered)[Deed()] = Clock::SinceStart();
        if (IsOnce())
            Watcher::Dispatch(Says, 3, "没有收到回应,请先查看是否已成功");
    }
    float Seconds() const { return float(Clock::SinceStart() - curs); }
    void Report(bool isok, const std::string& message, float seconds) const {
        if (isRepeated)
            PalluPlatformSDK::GetInstance()->RequestReport(protocol, isok, message, seconds, times);
    }
};

// -- Forms -------------------------------------------------------------------------------------------

static WebForm FormOf(const Map<std::string, std::string>& param) {
    WebForm form;
    for (const auto& [name, value] : param)
        form.Add(name, value);
    return form;
}

static WebForm FormOf(const WebManager::Values& param) {
    using Bytes = std::vector<std::uint8_t>;
    WebForm form;
    for (const auto& [name, value] : param)
        if (auto bytes = value.TryAs<Bytes>())
            form.AddFile(name, std::string(bytes->begin(), bytes->end()), name);
        else if (auto number = value.TryAs<int>())
            form.Add(name, *number);
        else
            form.Add(name, value.As<std::string>()); // none is ""
    return form;
}

Routine WebManager::HttpPostRequest_Send(const std::string& protocol,
                                         const Map<std::string, std::string>& param,
                                         const Callback<Json>& completecb,
                                         const Callback<Json>& errorcb, Asking how) {
    return StartRoutine(PostRequest({.protocol = protocol,
                                     .form = FormOf(param),
                                     .completecb = completecb,
                                     .errorcb = errorcb,
                                     .how = how}));
}

void WebManager::HttpPostRequest_SendByte(const std::string& protocol, const Values& param,
                                          const Callback<Json>& completecb,
                                          const Callback<Json>& errorcb, Asking how) {
    StartRoutine(PostRequest({.protocol = protocol,
                              .form = FormOf(param),
                              .completecb = completecb,
                              .errorcb = errorcb,
                              .how = how}));
}

void WebManager::HttpPostRequest_SendByte(const std::string& protocol, const WebForm& form,
                                          const Callback<Json>& completecb,
                                          const Callback<Json>& errorcb, Asking how) {
    StartRoutine(PostRequest({.protocol = protocol,
                              .form = form,
                              .completecb = completecb,
                              .errorcb = errorcb,
                              .how = how | Asking::Nameless})); // the token is in the form
}

Routine WebManager::HttpPostRequestIEnumerator_Send(const std::string& protocol,
                                                    const Map<std::string, std::string>& param,
                                                    const Callback<Json>& completecb,
                                                    const Callback<Json>& errorcb, Asking how) {
    return PostRequest({.protocol = protocol,
                        .form = FormOf(param),
                        .completecb = completecb,
                        .errorcb = errorcb,
                        .how = how,
                        .isRepeated = false});
}

void WebManager::UploadFileImage(const std::string& protocol, const std::string& fname,
                                 std::string bytes, const Callback<Json>& completecb,
                                 const Callback<Json>& errorcb, const std::string& partName) {
    WebForm form;
    form.Add("type", 1).AddFile(partName, std::move(bytes), fname + ".png", "image/jpg");
    StartRoutine(PostRequest({.protocol = protocol,
                              .form = form,
                              .completecb = completecb,
                              .errorcb = errorcb,
                              .how = Asking::Quiet | Asking::MoneyAside,
                              .isRepeated = false}));
}

void WebManager::UploadFileVideo(const std::string& protocol, const std::string& fname,
                                 std::string video, std::string image,
                                 const Callback<Json>& completecb, const Callback<Json>& errorcb) {
    WebForm form;
    form.Add("type", 2)
        .AddFile("image", std::move(image), fname + ".jpg", "image/jpg")
        .AddFile("video", std::move(video), fname + ".mp4", "video/mp4");
    StartRoutine(PostRequest({.protocol = protocol,
                              .form = form,
                              .completecb = completecb,
                              .errorcb = errorcb,
                              .how = Asking::Quiet | Asking::MoneyAside,
                              .isRepeated = false}));
}

// -- Transfers ---------------------------------------------------------------------------------------

// What may change the user's money and has no answer yet.
static std::multiset<std::string> underWay;
bool Payments::AreUnderWay() { return !underWay.empty(); }

// Lives as long as a request has no answer, and may show the busy sign.
class Busy {
public:
    Busy(bool isShown, const std::string& deed) {
        if (!deed.empty())
            deed_ = underWay.insert(deed);
        sign_.Set(isShown);
    }
    ~Busy() {
        if (deed_)
            underWay.erase(*deed_);
    }
    Busy(const Busy&) = delete;

private:
    Awaited sign_;
    std::optional<std::multiset<std::string>::iterator> deed_;
};

static WebForm WithSender(const WebForm& form, bool hasToken) {
    WebForm whole;
    if (hasToken)
        whole.Add("token", MainAccountData::Instance() ? MainAccountData::Instance()->token : "");
    whole.Append(form).Add("device_id", GameTool::GetAndroidPhoneUnid());
    return whole;
}

// All requests that fail while the question is open share it.
WebManager::Decision WebManager::AskUser() {
    if (!open_) {
        open_ = std::make_shared<std::optional<bool>>();
        Watcher::Dispatch(NoAnswer);
    }
    return open_;
}

void WebManager::Decide(bool tryAgain) {
    if (auto decision = std::exchange(open_, nullptr))
        *decision = tryAgain;
}
void WebManager::TryAgain() { Decide(true); }
void WebManager::GiveUp() { Decide(false); }

// Long replies are parsed on another thread: the inner pointer is empty until that is done.
static std::shared_ptr<std::shared_ptr<const Json>> Read(std::string body) {
    constexpr std::size_t Most = 1 << 20;
    const bool isLong = body.size() > Most;
    auto read = [body = std::move(body)]() -> std::shared_ptr<const Json> {
        return std::make_shared<Json>(WithoutGaps(Json::Parse(body).value_or(Json())));
    };
    auto reply = std::make_shared<std::shared_ptr<const Json>>();
    if (isLong) {
        static engine::Worker reader;
        reader.Run(std::move(read), [reply](const auto& done) { *reply = done; });
    } else {
        *reply = read();
    }
    return reply;
}

struct Turn {
    // Requests that wait for this one share its question; otherwise one question would follow another.
    std::shared_ptr<std::optional<bool>> tryAgain;
};
// The last request of each path that goes in turn; it expires with that request.
static PerWorld<Map<std::string, std::weak_ptr<Turn>>> lastTurns;

bool WebManager::IsAnyInTurn(const std::string& path) {
    const auto* last = lastTurns->Get(path);
    return last && !last->expired();
}

// The same request is under way, perhaps from a page that was left.
void WebManager::RefuseSecond(const NetData& data) {
    const std::string why = "上一个还在处理，请稍等";
    data.errorcb(Json::Object({{"code", ForUser}, {"message", why}}));
    Watcher::Dispatch(Says, 2, why);
}

static std::shared_ptr<std::optional<bool>> AskWhetherAgain(const char* paid) {
    const auto again = std::make_shared<std::optional<bool>>();
    Watcher::Dispatch(WebManager::MayBeSecond, std::string(paid),
                      Callback<bool>([again](bool yes) { *again = yes; }));
    return again;
}

Shared<WebRequest> WebManager::Attempt(const NetData& data) const {
    const std::string address = data.Address();
    Log::Info("Post--->>>Request-->" + address);
    PalluPlatformSDK::GetInstance()->TaEvent_HttpPost(address);
    auto request = WebRequest::Post(address, WithSender(data.form, !data.Is(Asking::Nameless)));
    request->mayRepeat = data.MayArriveTwice();
    if (data.IsLong()) {
        request->silence = timeout;
    } else {
        request->maxSize = WebRequest::LongestText;
        request->timeout = timeout;
    }
    return request;
}

Routine WebManager::PostRequest(NetData data) {
    const std::string deed = data.MayChangeMoney() ? data.Deed() : "";
    if ((data.Paid() || data.IsGone()) && underWay.contains(deed))
        co_return RefuseSecond(data);
    const bool mayBeSecond = data.MayBeSecond();
    data.wasLost = mayBeSecond && data.IsGone(); // if this one is refused, the lost one was done
    if (mayBeSecond && data.Paid()) {
        const auto again = AskWhetherAgain(data.Paid());
        co_await Until([again] { return again->has_value(); });
        if (!**again)
            co_return data.errorcb(Json());
    }
    auto busy = std::make_unique<Busy>(!data.Is(Asking::Quiet), deed);
    const auto turn = std::make_shared<Turn>();
    if (data.Kind() == WhenLost::InTurn) {
        const auto before = std::exchange((*lastTurns)[data.protocol], turn);
        if (!before.expired())
            co_await Until([&] {
                if (const auto awaited = before.lock())
                    turn->tryAgain = awaited->tryAgain;
                return before.expired();
            });
        if (turn->tryAgain && !turn->tryAgain->value_or(true)) {
            busy.reset();
            co_return data.errorcb(Json());
        }
    }
    data.curs = data.asked = Clock::SinceStart();
    double start = Clock::Now(); // game time, which rests while the phone sleeps
    for (;; ++data.times, data.asked = Clock::SinceStart()) {
        const auto request = Attempt(data);
        co_await request->Send();
        if (request->Succeeded()) {
            const int size = int(request->Body().size());
            const auto reply = Read(request->TakeBody());
            if (!*reply)
                co_await Until([reply] { return bool(*reply); });
            busy.reset();
            if (data.isRepeated)
                PTController::Instance()->Netstatistics(data.Address(), size, data.Seconds());
            co_return onHttpRequestComplete(data, **reply);
        }
        // It may have reached the server if something was sent.
        data.wasLost |= request->UploadProgress() > 0;
        data.Report(false, request->Error(), data.Seconds());
        Log::Error(request->Error() + "  " + data.protocol);
        constexpr int NoSuchPath = 404;
        if (request->Status() == NoSuchPath && (data.times > 1 || !data.MayRepeat())) {
            busy.reset(); // the server lacks the path, so the user isn't asked to try again
            co_return data.errorcb(Json::Object({{"code", ToText(NoSuchPath)}}));
        }
        bool isPatient = data.times < reconnectionTime && Clock::Now() < start + Patience;
        if (data.MayRepeat() && isPatient) {
            co_await RealSeconds(Pause * float(1 << (data.times - 1)));
            continue;
        }
        busy.reset();
        if (data.MayRepeat()) {
            Decision decision = turn->tryAgain = AskUser();
            co_await Until([=] { return decision->has_value(); });
            if (**decision) {
                data.times = 0;
                start = Clock::Now();
                busy = std::make_unique<Busy>(!data.Is(Asking::Quiet), deed);
                continue;
            }
        }
        if (data.wasLost)
            data.OnLost();
        co_return data.errorcb(data.IsOnce() && !data.wasLost ? Unsaid() : Json());
    }
}

// -- Replies -----------------------------------------------------------------------------------------

static std::optional<double> askedAt; // none outside of answers
double WebManager::AskedAt() { return askedAt.value_or(Clock::SinceStart()); }

class Answering {
public:
    explicit Answering(double asked) : before_(std::exchange(askedAt, asked)) {}
    ~Answering() { askedAt = before_; }
    Answering(const Answering&) = delete;

private:
    std::optional<double> before_;
};

static int Taken(const Json& amount) { return -std::max(amount.AsInt(), -INT_MAX); }

static void AddMoney(const Json& reply) {
    auto account = MainAccountData::Instance();
    if (!account)
        return;
    if (!reply["azs"].IsNull())
        account->CalculateMoney(0, reply["azs"].AsInt());
    if (!reply["czs"].IsNull())
        account->CalculateMoney(0, Taken(reply["czs"]));
    if (!reply["ajb"].IsNull())
        account->CalculateMoney(reply["ajb"].AsInt(), 0);
    if (!reply["cjb"].IsNull())
        account->CalculateMoney(Taken(reply["cjb"]), 0);
}

bool WebManager::IsForMoney(const Json& refusal) {
    const std::string code = refusal["code"].AsText();
    return code == "888886" || code == "888888"; // not enough coins, not enough diamonds
}
bool WebManager::IsAboutRequest(const Json& refusal) {
    constexpr const char* ofLogins = "9999"; // they begin so
    const std::string code = refusal["code"].AsText();
    return !code.empty() && !code.starts_with(ofLogins);
}
static bool IsForUser(const Json& reply) {
    return reply["code"].AsText() == ForUser && !reply["message"].AsText().empty();
}
bool WebManager::HasSaidWhy(const Json& refusal) {
    return refusal.IsNull() || IsForMoney(refusal) || IsForUser(refusal);
}

// Requests that are repeated again and again show the same reason only once in a while.
static bool IsReadAlready(const std::string& path, const std::string& reason) {
    struct Refusal {
        std::string reason;
        double at = 0;
    };
    static PerWorld<Map<std::string, Refusal>> last;
    constexpr double Lately = 100; // seconds; the longest pause and an answer's time are less
    const double now = Clock::SinceStart();
    const Refusal before = std::exchange((*last)[path], {reason, now});
    return before.reason == reason && now < before.at + Lately;
}

// A reply that is no object has no "code": the request has failed.
void WebManager::onHttpRequestComplete(const NetData& data, const Json& reply) {
    std::string code = reply["code"].AsText();
    const bool isGone = data.wasLost && data.IsGone() && IsAboutRequest(reply);
    if (isGone && code != "0")
        Log::Warning(data.protocol + " was done before its answer got lost: " + code);
    if (data.wasLost && data.MayChangeMoney())
        Watcher::Dispatch(LostMoney);
    if (code == "0" || isGone) {
        data.Report(true, "", data.Seconds());
        if (!data.completecb)
            return;
        if (!data.Is(Asking::MoneyAside))
            AddMoney(reply);
        const Answering answering(data.asked);
        data.completecb(reply);
        return;
    }
    data.Report(false, reply["code"].Write(), 0);
    std::string message = reply["message"].AsText();
    Log::Error("Error! Http request complete error" + message + " code:" + code);
    if (IsForMoney(reply))
        Watcher::Dispatch(LacksMoney);
    const bool isLogin = data.protocol == PROTOCOLS::Login;
    const bool isForUser = IsForUser(reply) || (isLogin && !message.empty());
    const bool isAwaited = !data.Is(Asking::Quiet) || !data.Is(Asking::Regular);
    const bool isNews = isForUser && (isAwaited || !IsReadAlready(data.protocol, message));
    if (isNews && isLogin) // first, as the login page takes it over from there
        Watcher::Dispatch(Says, 5, message);
    if (reply.IsObject()) {
        data.errorcb(reply);
        if (isNews && !isLogin) // last, so that it shows over a page's own "That didn't work"
            Watcher::Dispatch(Says, 5, message);
        return;
    }
    // No reply of the API, but a page of the network, or of a server in trouble. Null means that the user has read why,
    // which OnLost only tells for requests that go out once.
    data.OnLost();
    data.errorcb(data.IsOnce() ? Json() : Unsaid());
}
