#include "commerce/payment/Purse.h"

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
    auto more = [lacksCoins](bool yes) {
        if (yes)
            FeatureDoor::Open(GameCustomEvent::PayMoneyViewPage, int(lacksCoins));
    };
    HintBillboard::Show(lacksCoins ? "金币不足" : "钻石不足", "是否充值", Callback<bool>(more));
    return false;
}

bool Purse::IsTooLittle(const Json& refusal) {
    const std::string code = refusal["code"].AsText();
    return code == "888886" || code == "888888";
}

static PerWorld<Purse::Money> missed;
Purse::Money Purse::Missed() { return *missed; }

void Purse::Refresh(const Callback<bool>& done) {
    auto account = MainAccountData::Instance();
    auto take = [=, jb = account->userBase->jb, zs = account->userBase->zs](const Json& reply) {
        const Json& now = reply["user_info"];
        if (now["jb"].IsNull() || now["zs"].IsNull())
            return done(false);
        // What was paid or won meanwhile may be in that already, or not.
        const auto& user = *account->userBase;
        if (Payments::AreUnderWay() || user.jb != jb || user.zs != zs) {
            engine::CallLater(WebManager::GetInstance(), 0.5f, [done] { Refresh(done); });
            return;
        }
        const int coins = now["jb"].AsInt() - jb, diamonds = now["zs"].AsInt() - zs;
        missed->coins -= coins;
        missed->diamonds -= diamonds;
        account->CalculateMoney(coins, diamonds);
        done(true);
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {}, Callback<Json>(take),
                    Callback<Json>([done](const Json&) { done(false); }), Asking::Quiet);
}

using Purse::Money;

static Order::Trace TraceOf(
    const std::string& mark, const Money& cost, const std::function<bool(const Money& paid)>& isIt,
    const std::function<void(const Money& paid, const Callback<Json>&)>& what) {
    auto before = std::make_shared<std::optional<Money>>();
    auto look = [=](const Callback<Json>& found) {
        if (!*before) { // they have read that nobody knows: this is a new one
            *before = *missed;
            return found(Json::Object());
        }
        auto compare = [=](bool isTold) {
            if (!isTold)
                return found(Json());
            const Money paid = *missed - **before;
            if (cost != Money() && isIt(paid))
                return what(paid, found);
            if (cost != Money() && paid == Money())
                return found(Json::Object());
            before->reset(); // it was free, or a sale, say, has changed the purse, too
            found(Json());
        };
        Purse::Refresh(Callback<bool>(compare));
    };
    auto start = [before] {
        *before = *missed;
        return true;
    };
    return {mark, look, start};
}

Order::Trace Purse::Took(const std::string& mark, int coins, int diamonds,
                         const std::function<void(const Callback<Json>&)>& what) {
    const Money cost{coins, diamonds};
    return TraceOf(
        mark, cost, [=](const Money& paid) { return paid == cost; },
        [=](const Money&, const Callback<Json>& found) {
            what ? what(found) : found(Json::Object({{"cjb", coins}, {"czs", diamonds}}));
        });
}

Order::Trace Purse::TookForPrize(
    const std::string& mark, int coins, int diamonds,
    const std::function<void(const Money&, const Callback<Json>&)>& what) {
    const Money cost{coins, diamonds};
    auto isIt = [=](const Money& paid) {
        return (paid.coins > 0 || paid.diamonds > 0) && paid.coins <= coins &&
               paid.diamonds <= diamonds;
    };
    return TraceOf(mark, cost, isIt, [=](const Money& paid, const Callback<Json>& found) {
        what(cost - paid, found);
    });
}
