#include "commerce/showcase/CommodityShowcaseProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(CommodityShowcaseProxy, brask::uikit::BaseProxy)

void CommodityShowcaseProxy::ShopGoodsListByGoodsids(const std::string& goods_ids,
                                                     const Callback<Json>& success,
                                                     const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::shop_shopGoodsListByGoodsids, {{"goods_ids", goods_ids}}, success,
                    fail);
}
