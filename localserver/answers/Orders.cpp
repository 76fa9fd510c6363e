// Orders for real money. One is granted when the publisher tells that it was paid, once, however often that is told.
//
// `curl -d delay=8 .../trouble/payment/push` brings the message to the buyer so late, `-d lose=1` never.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Chats.h"
#include "localserver/Goods.h"
#include "localserver/Manners.h"
#include "localserver/Packs.h"
#include "localserver/Rooms.h"
#include "localserver/Trouble.h"
#include "localserver/World.h"

#include <random>

// Takes orders, grants them once they are paid, and tells buyers what they got. Order checks the
// wish and stores it under a new id; HearPaid finds it by that id, lets Grant change the accounts
// and keeps the outcome in the order as "granted". That entry marks the order as done and is also
// what AboutOrder answers from. The message to the buyer waits in a queue until BringLateMessages
// is called after its time has come, so that has to be called again and again.
constexpr const char* Paid = "paid"; // how often
constexpr int ever = -1;             // VIP time without an end

bool HasPaid(const Account& user) { return user.kept.Has(Paid); }

static std::string NewOrderId() { // whoever knows it can tell that it was paid
    std::random_device random;
    return Format("order-{0}-{1}-{2}", random(), random(), random());
}

static Json Order(const Question& question) {
    Account& user = *question.account;
    Json pack = FindPack(question["charge_id"]);
    int number = Json(question["charge_num"]).AsInt();
    // From 1 to 10 packs can be bought at once, and packs for adverts can't be bought with money.
    if (pack.IsNull() || IsForAdvert(pack) || number < 1 || number > 10)
        return Refuse("404", "That isn't for sale");
    // Refused here before anybody pays, and looked at again in Grant, because a second order may
    // be made before the first is paid.
    if (question["charge_id"] == FirstPack && (HasPaid(user) || number > 1))
        return Refuse("404", "That is for the first time");
    bool isForFriend = !question["uid"].empty() && question["uid"] != user.Id();
    auto to = isForFriend ? Accounts::ById(question["uid"]) : question.account;
    // Comes before the account is used below, as the id may belong to nobody.
    if (Json objection = isForFriend ? Unreachable(user, to) : Json(); !objection.IsNull())
        return objection;
    // Grant gives coins and diamonds to the buyer and just the VIP time to the receiver, so a pack
    // without days would bring a friend nothing.
    if (isForFriend && !pack.Has("days"))
        return Refuse("400", "Only VIP time can be given");
    if (pack.Has("days") && HasVip(*to) && to->user_base["vip_etime"].AsInt() == ever)
        return Refuse("110195", "They have it for good");
    const std::string id = NewOrderId();
    // The pack itself isn't stored, only its id: Grant looks it up again when the payment comes.
    World::Get().orders[id] = Json::Object({{"user_id", user.Id()},
                                            {"to", to->Id()},
                                            {"charge_id", question["charge_id"]},
                                            {"number", number},
                                            {"message", question["message"]}});
    // Coins and money are those of all packs together: three at 499 cents make 1497.
    Json order =
        Json::Object({{"itemId", question["charge_id"]},
                      {"itemName", pack["charge_desc"]},
                      {"itemDesc", pack["charge_desc"]},
                      {"cpOrderId", id},
                      {"callbackUrl", Answers::web + "/api/payment/paymentPaid"},
                      {"currency", "USD"},
                      {"coin", (pack["charge_jb"].AsInt() + pack["charge_zs"].AsInt()) * number},
                      {"money", pack["money"].AsInt() * number}, // cents
                      {"num", number},
                      {"extra", ""},
                      {"isTest", 1}});
    return Json::Object({{"order_data", order}});
}

// The highest level whose growth is reached, whatever the order of the rows, and at least 1. With
// rows of 0, 100 and 300 for levels 1, 2 and 3, a growth of 150 gives level 2.
static int LevelFor(int growth) {
    int level = 1;
    const Json tables = BuiltInTables().value();
    for (const Json& row : tables["vantor_vip"].Items())
        if (growth >= row["vip_growth"].AsInt())
            level = std::max(level, row["vip_level"].AsInt());
    return level;
}

static void GiveVip(Account& user, const Json& pack, int number) {
    int growth = user.user_base["vip_growth"].AsInt() + pack["growth"].AsInt() * number;
    // Time that is still running is extended from its end, so nothing already paid for is lost;
    // otherwise it starts now. Two packs of 30 days add 5184000 seconds.
    int start = HasVip(user) ? user.user_base["vip_etime"].AsInt() : Now();
    // Adding days to -1 would turn VIP time without an end into one long past. This may come up
    // although Order refuses it, when the time became endless after the order was made.
    if (HasVip(user) && start == ever)
        return;
    user.user_base.Set("vip_growth", growth)
        .Set("vip_level", LevelFor(growth))
        .Set("vip_etime", start + pack["days"].AsInt() * 24 * 3600 * number);
}

// What an order has brought, for the answer and for the message.
static Json Grant(Account& buyer, const Json& order) {
    Json pack = FindPack(order["charge_id"].AsText()), reply = Json::Object();
    int number = order["number"].AsInt();
    // Two orders for the first time may have been under way.
    bool isFirst = order["charge_id"].AsText() == FirstPack && !HasPaid(buyer);
    // Must come after isFirst is worked out, since HasPaid looks for this very key and would then
    // be true for a first order too.
    buyer.kept.Set(Paid, buyer.kept[Paid].AsInt() + 1);
    // Give writes what was added into the reply, and HandOver gets the same one. The reward below
    // reads "ajb" and "azs" from it, so both have to run before.
    buyer.Give(reply, pack["charge_jb"].AsLong() * number, pack["charge_zs"].AsLong() * number);
    if (isFirst)
        for (const auto& [goods, count] : FirstPresents())
            HandOver(buyer, *goods, count, reply);
    auto to = Accounts::ById(order["to"].AsText());
    // The receiver is looked up anew, and if there is no such account any more, the VIP time is
    // left out and the rest is still granted.
    if (pack.Has("days") && to)
        GiveVip(*to, pack, number);
    Json reward = (isFirst ? RewardOf(FirstPresents()) : Json::Object())
                      .Set("reward_jb", reply["ajb"].AsInt())
                      .Set("reward_zs", reply["azs"].AsInt());
    // "charge_vip" is 1 if the buyer got the VIP time themselves and 0 if it was a gift. "jb" and
    // "zs" are what the buyer has now, "add_jb" and "add_zs" what came in.
    return Json::Object({{"charge_result", "1"},
                         {"reward", reward},
                         {"charge_vip", int(pack.Has("days") && to.Get() == &buyer)},
                         {"charge_first", int(isFirst)},
                         {"add_jb", reply["ajb"].AsInt()},
                         {"add_zs", reply["azs"].AsInt()},
                         {"jb", buyer.user_base["jb"]},
                         {"zs", buyer.user_base["zs"]}});
}

struct LateMessage {
    double at;
    std::string userId;
    Json about;
};
// This lives in memory and not in the world, so a restart drops what is waiting. The buyer can
// still learn of it through AboutOrder.
static std::vector<LateMessage> late;
constexpr int MoneyCame = 9999;

void BringLateMessages() {
    // Sending and removing happen in one pass, and the test runs once for each message, so none is
    // sent twice.
    std::erase_if(late, [](const LateMessage& message) {
        bool isDue = Now() >= message.at;
        if (isDue)
            Rooms::Get().Notify(message.userId, MoneyCame, message.about);
        return isDue;
    });
}

static Json HearPaid(const Question& question) {
    Json* order = World::Get().orders.Get(question["cpOrderId"]);
    if (!order)
        return Refuse("404", "No such order");
    // A repeated notice gets the same empty success as the first one, but changes nothing.
    if (order->Has("granted"))
        return Json::Object();
    auto buyer = Accounts::ById((*order)["user_id"].AsText());
    Json granted = Grant(*buyer, *order);
    order->Set("granted", granted);
    // What is lost or late is just the message; by now the goods are granted and noted in the
    // order.
    if (Trouble trouble = Trouble::Meets("payment/push"); !trouble.loses)
        late.push_back({Now() + trouble.delay, buyer->Id(), granted});
    // A gift also reaches its receiver as a chat message from the buyer, with words of our own if
    // the buyer wrote none.
    if (auto to = Accounts::ById((*order)["to"].AsText()); to != buyer) {
        std::string words = (*order)["message"].AsText();
        Json message =
            Chats::Keep(*buyer, *to,
                        Json::Object({{"sub_type", int(Chats::Words)},
                                      {"content", words.empty() ? "VIP for you!" : words},
                                      {"extend", ""}}));
        Chats::Bring(*to, message);
    }
    return Json::Object();
}

static Json AboutOrder(const Question& question) {
    const Json* order = World::Get().orders.Get(question["cpOrderId"]);
    // An order of somebody else gets the same answer as one that doesn't exist.
    if (!order || (*order)["user_id"].AsText() != question.account->Id())
        return Refuse("404", "No such order");
    const Json& granted = (*order)["granted"];
    // An unpaid order can be told in two ways, as an order with status 0 and nothing in it or as a
    // refusal, and Manners decides which.
    if (granted.IsNull() && Manners::AreStrange())
        return Json::Object(
            {{"order_info",
              Json::Object(
                  {{"cpOrderId", question["cpOrderId"]}, {"status", 0}, {"ajb", 0}, {"azs", 0}})}});
    if (granted.IsNull())
        return Refuse("110196", "It isn't paid yet");
    // All amounts come from what was noted when the order was granted, so asking again gives the
    // same answer, whatever was spent since.
    return Json::Object({{"order_info", Json::Object({{"cpOrderId", question["cpOrderId"]},
                                                      {"pOrderId", "p-" + question["cpOrderId"]},
                                                      {"status", 1},
                                                      {"charge_first", granted["charge_first"]},
                                                      {"ajb", granted["add_jb"]},
                                                      {"azs", granted["add_zs"]},
                                                      {"reward", granted["reward"]}})}});
}

// "payment/paymentPaid" is also the end of the "callbackUrl" that Order gives out, so the two have
// to change together.
const Answers::List orderAnswers = {
    {"payment/paymentOrder", &Order},
    {"payment/paymentPaid", &HearPaid},
    {"payment/paymentOrderInfo", &AboutOrder},
};
