// CommodityShowcaseProxy: asks for goods that a scene offers, and buys them.
#pragma once

#include "commerce/showcase/GoodsData.h"
#include "ui/mvc/BaseProxy.h"

class GoodsBuy;

class CommodityShowcaseProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(CommodityShowcaseProxy)

    // Ids with commas between them. The reply is a GoodsData, and what OPEN_CommodityShowcase_VIEW takes.
    void ShopGoodsListByGoodsids(const std::string& goods_ids, const Callback<Json>& success,
                                 const Callback<Json>& fail);
    // "501:1;502:3" are one of the first and three of the second. See GoodsOrder for the callbacks.
    void ShopGoodsBuy(const std::string& goodsList, const Callback<Shared<GoodsBuy>>& success,
                      const Callback<Json>& fail);
};
