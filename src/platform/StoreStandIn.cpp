/*
 * Plays the store for an order: Pay reads it, and its outcome comes from the settings or from a
 * box on the screen. End then reports a cancel or a failure to the client, or writes the paid
 * order to a file and tells the server until it has heard. The file carries the state across runs:
 * an order enters it before the server is told and leaves it once the server has answered, and
 * TellAgain takes up whatever is still there.
 */
#include "platform/StoreStandIn.h"

#include "config/AppSettings.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/world/CommonCoroutine.h"
#include "engine/controls/Button.h"
#include "engine/files/Files.h"
#include "engine/ui/Label.h"
#include "engine/web/WebRequest.h"
#include "platform/PlatformStandIn.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

namespace tolvasdk {

// Late serves twice: as the wait before the server hears of a PaidLate order, and as the first
// pause between tries.
constexpr float Soon = 0.5f, Late = 8; // seconds; nobody pays within a frame
constexpr const char* Unknown = "404"; // what the server says of an order that it doesn't know

struct Order {
    std::string id, name = {}, price = {}, callbackUrl, extra;
};

// The orderId is made as in TellServer, so the client and the server get the same one for an
// order.
static void Tell(const std::string& message, const Order& order) {
    PlatformStandIn::Answer(message, Json::Object({{"cpOrderId", order.id},
                                                   {"orderId", "desktop-" + order.id},
                                                   {"extra", order.extra},
                                                   {"message", ""}})
                                         .Write());
}

// -- What the server hasn't heard yet ---------------------------------------------------------------------------------

// By order. The phone keeps it, whatever becomes of the client.
static std::string UntoldFile() { return engine::Files::DataFolder() + "/store.json"; }

// A file that is missing, can't be parsed or holds no object counts as no orders at all.
static Json Untold() {
    auto untold = Json::Parse(engine::Files::Read(UntoldFile()).value_or(""));
    return untold && untold->IsObject() ? *untold : Json::Object();
}

// A failed write is logged and the payment goes on; the order then just isn't there for a later
// run.
static void Keep(const Json& untold) {
    if (auto kept = engine::Files::Write(UntoldFile(), untold.Write()); !kept)
        Log::Error(kept.error());
}

static void Remember(const Order& order) {
    // The file is read afresh for every change, so orders under way side by side keep each other's
    // entries. Name and price are left out, as the server isn't told them.
    Keep(Untold().Set(order.id,
                      Json::Object({{"callbackUrl", order.callbackUrl}, {"extra", order.extra}})));
}

static void Forget(std::string_view id) {
    Json untold = Untold();
    untold.Remove(id);
    Keep(untold);
}

static Shared<engine::WebRequest> TellServer(const Order& order) {
    auto request =
        engine::WebRequest::Post(order.callbackUrl, engine::WebForm()
                                                        .Add("cpOrderId", order.id)
                                                        .Add("orderId", "desktop-" + order.id)
                                                        .Add("extra", order.extra));
    request->timeout = 10;
    return request;
}

// The client hears of it after the first try, unless it knows already.
static Routine TellUntilHeard(Order order, bool isClientTold) {
    // The pauses are 8, 16, 32 seconds and so on, until an answer from the server ends the loop.
    for (float pause = Late;; pause *= 2) {
        auto request = TellServer(order);
        co_await request->Send();
        // Runs in the first round at most, whether or not that try succeeded; the exchange makes
        // later rounds skip it.
        if (!std::exchange(isClientTold, true))
            Tell("onPaySuccess", order);
        auto reply = Json::Parse(request->Body());
        const std::string code = reply ? (*reply)["code"].AsText() : "";
        // An order that the server doesn't know ends the loop like one it accepts, since telling
        // it again would change nothing. A body that can't be parsed gives no code and leads to
        // another try.
        if (request->Succeeded() && (code == "0" || code == Unknown))
            break;
        Log::Warning("the server doesn't hear of a payment: " +
                     (request->Succeeded() ? request->Body() : request->Error()));
        co_await Seconds(pause);
    }
    // Reached only after the server's answer. If the client closes during a pause, the order stays
    // in the file for TellAgain.
    Forget(order.id);
}

void StoreStandIn::TellAgain() {
    const Json untold = Untold();
    // The loop walks the orders as read once, so a routine that forgets its order changes the file
    // and not this list. Passing true keeps the client from getting onPaySuccess for them.
    for (const auto& [id, payment] : untold.Members())
        brask::utils::CommonCoroutine::StartCoroutine(
            TellUntilHeard({.id = std::string(id),
                            .callbackUrl = payment["callbackUrl"].AsText(),
                            .extra = payment["extra"].AsText()},
                           true));
}

// -- An order ---------------------------------------------------------------------------------------------------------

static Routine End(Order order, StoreAnswer answer) {
    co_await Seconds(Soon);
    if (answer == StoreAnswer::Cancelled || answer == StoreAnswer::Failed) {
        Tell(answer == StoreAnswer::Failed ? "onPayFailed" : "onPayCancel", order);
        co_return;
    }
    // Written down before anyone is told, so a client that closes during the waits below doesn't
    // lose the order.
    Remember(order);
    if (answer == StoreAnswer::PaidLate) {
        Tell("onPaySuccess", order);
        co_await Seconds(Late);
    }
    // With Paid, the server is told after half a second and the client after that try. With
    // PaidLate, the client hears at 0.5 seconds and the server is first told at 8.5. With Lost,
    // the server is told at 0.5 seconds and the client gets no answer.
    co_await TellUntilHeard(order, answer != StoreAnswer::Paid);
}

static void Begin(const Order& order, StoreAnswer answer) {
    brask::utils::CommonCoroutine::StartCoroutine(End(order, answer));
}

static void Ask(const Order& order) {
    auto root = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    auto question = ConstantUtils::LoadResouces<Node>("UI/Platform/Store", root);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(question);
    question->Find("Box/Title")->Get<engine::Label>()->SetText(order.name);
    question->Find("Box/More")->Get<engine::Label>()->SetText(order.price);
    auto answers = [&](const std::string& button, StoreAnswer answer) {
        // The click comes after Ask has returned, so the inner lambda copies the order and the
        // answer. The box goes away before the order begins, which leaves no second button to
        // press for it.
        question->Find(button)->Get<engine::Button>()->clicked.Add({question, [=] {
                                                                        DestroyNow(question);
                                                                        Begin(order, answer);
                                                                    }});
    };
    // The buttons are found by the names of the enum's values, so renaming one means renaming its
    // node in the prefab.
    for (auto answer : {StoreAnswer::Paid, StoreAnswer::PaidLate, StoreAnswer::Lost,
                        StoreAnswer::Cancelled, StoreAnswer::Failed})
        answers("Box/Buttons/" + EnumName(answer), answer);
    // A click beside the box counts as cancelling, so the order still gets an answer.
    answers("Behind", StoreAnswer::Cancelled);
}

// Whole numbers keep both digits after the point: 1205 gives 12, then 120 % 10 = 0, then 5, so
// "12.05 USD".
static std::string Price(int cents, const std::string& currency) {
    return Format("{0}.{1}{2} {3}", cents / 100, cents / 10 % 10, cents % 10, currency);
}

void StoreStandIn::Pay(const std::vector<Json>& arguments) {
    // The arguments come by position, in the order of OrderInfo's fields: 3 is cpOrderId, 7 is
    // money, here in cents, and 9 is extra. A list that is too short makes at() throw.
    Order order{.id = arguments.at(3).AsText(),
                .name = arguments.at(1).AsText(),
                .price = Price(arguments.at(7).AsInt(), arguments.at(5).AsText()),
                .callbackUrl = arguments.at(4).AsText(),
                .extra = arguments.at(9).AsText()};
    // A setting that names one of the answers decides without a box; with any other value the user
    // is asked.
    if (auto answer = ParseEnum<StoreAnswer>(AppSettings::Get("store_answer")))
        Begin(order, *answer);
    else
        Ask(order);
}

} // namespace tolvasdk
