#include "commerce/preview/BuyOne.h"

#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodBase.h"
#include "commerce/shop/GoodsOrder.h"
#include "core/events/MessageTypes.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/dialogs/UniversalHnit.h"

static void OnBought(const std::string& id, const Callback<>& closed) {
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Shop2, Any(GoodsOrder::Of(id)), closed);
}

static void OnRefused(const std::string& id, const Json& reply) {
    PalluSDK::PalluPlatformSDK::GetInstance()->pay_money_notenough(id, 1, reply["code"].AsText());
    GoodsOrder::SayRefused(reply);
}

// The callbacks are nobody's: whoever has left the page meanwhile hears of it all the same.
void BuyOne(const GoodBase& goods, const Callback<>& closed) {
    if (!goods.IsForUser()) // lists don't always say so, the goods' own record does
        return Toast("与当前性别不符");
    const int coins = goods.IsJb() ? goods.Price() : 0, diamonds = goods.IsJb() ? 0 : goods.Price();
    const std::string id = goods.goods_id;
    if (Purse::CanPay(coins, diamonds))
        GoodsOrder::Send(GoodsOrder::Of(id),
                         Callback<Shared<GoodsBuy>>([=](const auto&) { OnBought(id, closed); }),
                         Callback<Json>([=](const Json& reply) { OnRefused(id, reply); }));
}
