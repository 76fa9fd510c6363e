#include "commerce/gifts/GiftOrder.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "ui/dialogs/UniversalHnit.h"

// Another one meanwhile would change the purse, too.
static PerWorld<bool> isUnderWay;

static void Refuse(const Callback<>& refused) {
    Toast("赠送失败");
    refused();
}

void GiftOrder::Send(const std::string& path, const SharedCall::Form& form, Cost cost,
                     const Callback<Json>& given, const Callback<>& refused) {
    if (std::exchange(*isUnderWay, true))
        return Refuse(refused);
    const auto& purse = *MainAccountData::Instance()->userBase;
    const int coins = purse.jb - cost.coins, diamonds = purse.zs - cost.diamonds;
    auto look = [=](bool knowsPurse) {
        *isUnderWay = false;
        if (!knowsPurse || cost.coins + cost.diamonds == 0)
            return refused(); // nobody can tell
        const auto& now = *MainAccountData::Instance()->userBase;
        now.jb == coins&& now.zs == diamonds ? given(Json()) : Refuse(refused);
    };
    auto answered = [=](const Json& reply) {
        *isUnderWay = false;
        given(reply);
    };
    auto failed = [=](const Json& reply) {
        if (reply.IsNull())
            return Purse::Refresh(Callback<bool>(look));
        *isUnderWay = false;
        Refuse(refused);
    };
    SharedCall::Ask(path, form, Callback<Json>(answered), Callback<Json>(failed), Asking::Once);
}
