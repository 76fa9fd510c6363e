#include "commerce/payment/Purse.h"

#include "config/account/MainAccountData.h"
#include "engine/scene/Tween.h"
#include "net/http/Payments.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/dialogs/HintBillboard.h"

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
        account->CalculateMoney(now["jb"].AsInt() - jb, now["zs"].AsInt() - zs);
        done(true);
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {}, Callback<Json>(take),
                    Callback<Json>([done](const Json&) { done(false); }), Asking::Quiet);
}
