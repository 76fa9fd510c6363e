/*
 * Compares prices with the user's balance and brings that balance in line with the server's.
 * CanPay answers at once from what is shown, and starts a Refresh behind its hint in case that was
 * out of date. Refresh applies an answer only if no payment was under way and the balance stood
 * still meanwhile; otherwise it asks again. Receive builds on it and adds money by itself only
 * when the server didn't tell.
 */
#include "commerce/payment/Purse.h"

#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "engine/scene/Tween.h"
#include "net/http/Payments.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/GameCustomEvent.h"

bool Purse::Has(int coins, int diamonds) {
    const auto& user = *MainAccountData::Instance()->userBase;
    return user.jb >= coins && user.zs >= diamonds;
}

bool Purse::CanPay(int coins, int diamonds) {
    if (Has(coins, diamonds))
        return true;
    // If both are missing, coins come first: the message carries 1 for coins, 0 for diamonds
    // alone.
    const bool lacksCoins = !Has(coins, 0);
    const Callback<bool> more = [lacksCoins](bool yes) {
        if (yes)
            SendMessage(GameCustomEvent::PayMoneyViewPage, int(lacksCoins));
    };
    HintBillboard::Show(lacksCoins ? "金币不足" : "钻石不足", "是否充值", more);
    auto look = [=](bool) { // the purse may have been out of date
        if (Has(coins, diamonds))
            HintBillboard::TakeBack(more);
    };
    Refresh(Callback<bool>(look));
    // Stays false even if the refresh finds enough: that only takes the hint back, and the
    // purchase has to be started again.
    return false;
}

bool Purse::IsTooLittle(const Json& refusal) { return WebManager::IsForMoney(refusal); }

using Purse::Money;

static Money Shown() {
    const auto& user = *MainAccountData::Instance()->userBase;
    return {user.jb, user.zs};
}

static void Add(const Money& more) {
    MainAccountData::Instance()->CalculateMoney(int(more.coins), int(more.diamonds));
}

// Another day may have begun while the phone slept.
static void LearnPresent(const Json& now, int before) {
    auto& user = *MainAccountData::Instance()->userBase;
    if (user.is_today_sign != before) // taken meanwhile: the answer is older
        return;
    user.is_today_sign = now["is_today_sign"].AsInt(user.is_today_sign);
    user.sign_day_num = now["sign_day_num"].AsInt(user.sign_day_num);
}

// Waits for payments under way, since the answer may have them in it or not.
void Purse::Refresh(const Callback<bool>& done) {
    auto askLater = [done](float pause = 0.5f) {
        engine::CallLater(WebManager::GetInstance(), pause, [done] { Refresh(done); });
    };
    if (Payments::AreUnderWay())
        return askLater();
    // Taken before the request, so that LearnPresent can notice a change made while it ran.
    const int present = MainAccountData::Instance()->userBase->is_today_sign;
    auto take = [=, before = Shown(), vip = VipFuntion::Own()](const Json& reply) {
        const Json& now = reply["user_info"];
        VipFuntion::Learn({now["vip_level"].AsInt(), now["vip_etime"].AsInt()},
                          now["vip_growth"].AsInt(), vip);
        LearnPresent(now, present);
        // VIP and present are learned even from an answer without a balance, but `done` then hears
        // false.
        if (now["jb"].IsNull() || now["zs"].IsNull())
            return done(false);
        // Money that moved during the request may or may not be in the answer.
        if (Payments::AreUnderWay() || Shown() != before)
            return askLater();
        // Adds the difference: 100 shown and 130 told adds 30, and less told takes some away.
        Add({now["jb"].AsInt() - before.coins, now["zs"].AsInt() - before.diamonds});
        done(true);
    };
    auto refused = [=](const Json& refusal) {
        // A null refusal means no link: it is tried again after 5 seconds, and `done` waits until
        // then.
        constexpr float NoLink = 5;
        refusal.IsNull() ? askLater(NoLink) : done(false);
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {}, Callback<Json>(take), Callback<Json>(refused),
                    Asking::Quiet | Asking::Regular);
}

void Purse::Receive(const Money& more, const std::optional<Money>& with) {
    Refresh(Callback<bool>([=](bool isTold) {
        // An empty `with` equals no balance, so `more` is then added whenever the server didn't
        // tell.
        if (!isTold && Shown() != with)
            Add(more);
    }));
}
