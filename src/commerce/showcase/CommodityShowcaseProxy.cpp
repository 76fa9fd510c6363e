#include "commerce/showcase/CommodityShowcaseProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(CommodityShowcaseProxy, brask::uikit::BaseProxy)

void CommodityShowcaseProxy::ShopGoodsListByGoodsids(const std::string& goods_ids,
                                                     const Callback<Json>& success,
                                                     const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::shop_shopGoodsListByGoodsids, {{"goods_ids", goods_ids}}, success,
                    fail);
}

void CommodityShowcaseProxy::ShopGoodsBuy(const std::string& goodsList,
                                          const Callback<Json>& success,
                                          const Callback<Json>& fail) {
    Json order = Json::Array();
    for (const std::string& entry : engine::Split(goodsList, ";"))
        if (auto parts = engine::Split(entry, ":"); parts.size() >= 2)
            order.Append(Json::Object({{"goods_id", parts[0]}, {"goods_num", parts[1]}}));
    if (order.Size() != 0)
        SharedCall::Ask(PROTOCOLS::shop_shopGoodsBuy, {{"goods_list", order.Write()}}, success,
                        fail, Asking::Once);
}
