#include "commerce/payment/Purse.h"

#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "engine/scene/Tween.h"
#include "net/http/Order.h"
#include "net/http/Payments.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/dialogs/HintBillboard.h"

#include <optional>

bool Purse::Has(int coins, int diamonds) {
    const auto& user = *MainAccountData::Instance()->userBase;
    return user.jb >= coins && user.zs >= diamonds;
}

bool Purse::CanPay(int coins, int diamonds) {
    if (Has(coins, diamonds))
        return true;
    const bool lacksCoins = !Has(coins, 0);
    const Callback<bool> more = [lacksCoins](bool yes) {
        if (yes)
            FeatureDoor::Open(GameCustomEvent::PayMoneyViewPage, int(lacksCoins));
    };
    HintBillboard::Show(lacksCoins ? "金币不足" : "钻石不足", "是否充值", more);
    auto look = [=](bool) { // they may have got some on another phone
        if (Has(coins, diamonds))
            HintBillboard::TakeBack(more);
    };
    Refresh(Callback<bool>(look));
    return false;
}

bool Purse::IsTooLittle(const Json& refusal) { return WebManager::IsForMoney(refusal); }

// All that has left the purse, and no answer has told of.
static PerWorld<Purse::Money> missed;
static PerWorld<bool> isUnclear; // an answer was lost, and nobody has told since what there is
static PerWorld<int> tellings;   // how often somebody has

using Purse::Money;

static Money Shown() {
    const auto& user = *MainAccountData::Instance()->userBase;
    return {user.jb, user.zs};
}

static void Add(const Money& more) {
    *missed = *missed - more;
    MainAccountData::Instance()->CalculateMoney(int(more.coins), int(more.diamonds));
}

static void Take(const Money& now) {
    *isUnclear = false;
    ++*tellings;
    Add(now - Shown());
}

// What is paid or won meanwhile may be in the answer already, or not.
void Purse::Refresh(const Callback<bool>& done) {
    auto askLater = [done] {
        engine::CallLater(WebManager::GetInstance(), 0.5f, [done] { Refresh(done); });
    };
    if (Payments::AreUnderWay())
        return askLater();
    auto take = [=, before = Shown(), vip = VipFuntion::Own()](const Json& reply) {
        const Json& now = reply["user_info"];
        VipFuntion::Learn({now["vip_level"].AsInt(), now["vip_etime"].AsInt()},
                          now["vip_growth"].AsInt(), vip);
        if (now["jb"].IsNull() || now["zs"].IsNull())
            return done(false);
        if (Payments::AreUnderWay() || Shown() != before)
            return askLater();
        Take({now["jb"].AsInt(), now["zs"].AsInt()});
        done(true);
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {}, Callback<Json>(take),
                    Callback<Json>([done](const Json&) { done(false); }), Asking::Quiet);
}

Callback<Json> Purse::AfterRefusal(const Callback<Json>& refused) {
    return Callback<Json>([refused](const Json& refusal) {
        Refresh();
        refused(refusal);
    });
}

void Purse::Receive(const Money& more, const std::optional<Money>& with) {
    *missed = *missed + more; // until it shows
    Refresh(Callback<bool>([=](bool isTold) {
        if (!isTold)
            Shown() == with ? Take(*with) : Add(more);
    }));
}

// -- Whether it was paid -------------------------------------------------------------------------------------------

void Purse::Loss::Begin() {
    before_ = *isUnclear ? std::nullopt : std::optional(*missed);
    tellings_ = *tellings;
    isLost_ = false;
}

void Purse::Loss::Settle(const Money& cost) {
    if (std::exchange(tellings_, std::nullopt) == *tellings)
        MainAccountData::Instance()->CalculateMoney(-int(cost.coins), -int(cost.diamonds));
}

void Purse::Loss::Ask(const Callback<std::optional<Money>>& paid) {
    if (!std::exchange(isLost_, true))
        *isUnclear = true;
    Refresh(Callback<bool>([=, before = before_](bool) {
        paid(before && !*isUnclear ? std::optional(*missed - *before) : std::nullopt);
    }));
}

using What = std::function<void(const std::optional<Money>& paid, const Callback<Json>& found)>;

static Order::Trace TraceOf(const std::string& mark, const Money& cost,
                            const std::function<bool(const Money& paid)>& isIt, const What& what) {
    auto loss = std::make_shared<Purse::Loss>();
    auto look = [=](const Callback<Json>& found) {
        auto compare = [=](const std::optional<Money>& paid) {
            auto settle = [=](const Json& it) {
                if (it.Size() > 0)
                    loss->Settle(cost);
                found(it);
            };
            if (!paid)
                return what(paid, Callback<Json>(settle));
            if (cost != Money() && isIt(*paid))
                return what(*paid, found);
            if (cost != Money() && *paid == Money())
                return found(Json::Object());
            found(Json()); // it was free, or a sale, say, has changed the purse, too
        };
        loss->Ask(Callback<std::optional<Money>>(compare));
    };
    auto start = [loss] {
        loss->Begin();
        return true;
    };
    return {mark, look, start};
}

Order::Trace Purse::Took(const std::string& mark, int coins, int diamonds,
                         const std::function<void(const Callback<Json>&)>& what) {
    const Money cost{coins, diamonds};
    return TraceOf(
        mark, cost, [=](const Money& paid) { return paid == cost; },
        [=](const std::optional<Money>& paid, const Callback<Json>& found) {
            if (!paid)
                return found(Json());
            what ? what(found) : found(Json::Object({{"cjb", coins}, {"czs", diamonds}}));
        });
}

Order::Trace Purse::TookForPrize(
    const std::string& mark, int coins, int diamonds,
    const std::function<void(const std::optional<Money>&, const Callback<Json>&)>& what) {
    const Money cost{coins, diamonds};
    auto isIt = [=](const Money& paid) {
        return (paid.coins > 0 || paid.diamonds > 0) && paid.coins <= coins &&
               paid.diamonds <= diamonds;
    };
    return TraceOf(mark, cost, isIt,
                   [=](const std::optional<Money>& paid, const Callback<Json>& found) {
                       what(paid ? std::optional(cost - *paid) : std::nullopt, found);
                   });
}

// Nobody can tell when it isn't there and the money is gone.
Order::Trace Purse::Paid(const Order::Trace& trace, const Money& cost) {
    auto loss = std::make_shared<Loss>();
    auto look = [=](const Callback<Json>& found) {
        auto compare = [=](const Json& what) {
            if (what.IsNull()) { // the purse changes nothing in that, so nobody waits for it on a dead link
                loss->Ask({});
                return found(what);
            }
            auto judge = [=](const std::optional<Money>& paid) {
                const bool isGone = what.Size() == 0 && cost != Money() && paid == cost;
                if (what.Size() > 0)
                    loss->Settle(cost);
                found(isGone ? Json() : what);
            };
            loss->Ask(Callback<std::optional<Money>>(judge));
        };
        trace.look(Callback<Json>(compare));
    };
    auto start = [loss] {
        loss->Begin();
        return true;
    };
    return {trace.mark, look, start, trace.prepare};
}
