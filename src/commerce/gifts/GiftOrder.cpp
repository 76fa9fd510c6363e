#include "commerce/gifts/GiftOrder.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "ui/dialogs/UniversalHnit.h"

// Another one meanwhile would change the purse, too.
static PerWorld<bool> isUnderWay;

static void Refuse(const Callback<GiftOrder::Refusal>& refused) {
    Toast("赠送失败");
    refused(GiftOrder::Refusal::Sure);
}

void GiftOrder::Send(const std::string& path, const SharedCall::Form& form, Cost cost,
                     const Callback<Json>& given, const Callback<Refusal>& refused) {
    if (std::exchange(*isUnderWay, true))
        return Refuse(refused);
    // A reward may have come since it was sent, and is in this phone's purse.
    auto ask = [=] {
        const auto& purse = *MainAccountData::Instance()->userBase;
        auto look = [=, coins = purse.jb - cost.coins,
                     diamonds = purse.zs - cost.diamonds](bool knowsPurse) {
            *isUnderWay = false;
            if (!knowsPurse || cost.coins + cost.diamonds == 0)
                return refused(Refusal::Unknown);
            const auto& now = *MainAccountData::Instance()->userBase;
            now.jb == coins&& now.zs == diamonds ? given(Json()) : Refuse(refused);
        };
        Purse::Refresh(Callback<bool>(look));
    };
    auto answered = [=](const Json& reply) {
        *isUnderWay = false;
        given(reply);
    };
    auto failed = [=](const Json& reply) {
        if (reply.IsNull())
            return ask();
        *isUnderWay = false;
        Refuse(refused);
    };
    SharedCall::Ask(path, form, Callback<Json>(answered), Callback<Json>(failed));
}
