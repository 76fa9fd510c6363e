/*
 * Sends one order at a time and reports it as given, refused or unknown. If the answer is lost, it
 * refreshes the purse and compares it with what it held before. isUnderWay stays set until then
 * and is cleared before the caller hears, so a callback may send the next order.
 */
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
        // The amounts are copied here because the refresh changes the purse. With 100 coins and a
        // cost of 30, 70 afterwards means given, 100 means refused, and 85 leaves it open.
        auto look = [=, coins = purse.jb, diamonds = purse.zs](bool knowsPurse) {
            *isUnderWay = false;
            // Something free leaves the purse as it was either way, so comparing would prove
            // nothing.
            if (cost.coins + cost.diamonds == 0)
                return refused(Refusal::Unknown);
            const auto& now = *MainAccountData::Instance()->userBase;
            if (knowsPurse && now.jb == coins - cost.coins && now.zs == diamonds - cost.diamonds)
                return given(Json());
            if (knowsPurse && now.jb == coins && now.zs == diamonds)
                return Refuse(refused);
            Toast("没有收到回应,请先查看是否已成功", 3); // a sale, say, has changed the purse, too
            refused(Refusal::Unknown);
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
    SharedCall::Ask(path, form, Callback<Json>(answered), Callback<Json>(failed), Asking::Unseen);
}
