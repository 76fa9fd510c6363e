#include "commerce/payment/Purse.h"

#include "config/account/MainAccountData.h"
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
    SharedCall::Ask(PROTOCOLS::user_userInfo, {}, Callback<Json>([done](const Json& reply) {
                        const Json& now = reply["user_info"];
                        bool isTold = !now["jb"].IsNull() && !now["zs"].IsNull();
                        const auto& user = *MainAccountData::Instance()->userBase;
                        if (isTold)
                            MainAccountData::Instance()->CalculateMoney(
                                now["jb"].AsInt() - user.jb, now["zs"].AsInt() - user.zs);
                        done(isTold);
                    }),
                    Callback<Json>([done](const Json&) { done(false); }), Asking::Quiet);
}
