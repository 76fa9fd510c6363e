/*
 * Turns the showcase's two wishes into requests: one asks for goods by their ids, the other buys
 * some. What to buy comes as text, becomes order lines here and goes out through GoodsOrder.
 */
#include "commerce/showcase/CommodityShowcaseProxy.h"

#include "commerce/shop/GoodsOrder.h"
#include "net/http/SharedCall.h"

DESCRIBE(CommodityShowcaseProxy, brask::uikit::BaseProxy)

void CommodityShowcaseProxy::ShopGoodsListByGoodsids(const std::string& goods_ids,
                                                     const Callback<Json>& success,
                                                     const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::shop_shopGoodsListByGoodsids, {{"goods_ids", goods_ids}}, success,
                    fail);
}

void CommodityShowcaseProxy::ShopGoodsBuy(const std::string& goodsList,
                                          const Callback<Shared<GoodsBuy>>& success,
                                          const Callback<Json>& fail) {
    GoodsOrder::Lines lines;
    // "501:1;502:3" gives two lines, with amounts 1 and 3. An entry without a colon has only one
    // part and is skipped.
    for (const std::string& entry : engine::Split(goodsList, ";"))
        if (auto parts = engine::Split(entry, ":"); parts.size() > 1)
            lines.push_back(GoodsOrder::Of(parts[0], engine::ToInt(parts[1])).front());
    // With no line left nothing is sent, and neither callback is called.
    if (!lines.empty())
        GoodsOrder::Send(lines, success, fail);
}
