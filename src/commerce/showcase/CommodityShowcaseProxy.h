// CommodityShowcaseProxy: asks for goods that a scene offers.
#pragma once

#include "commerce/showcase/GoodsData.h"
#include "ui/mvc/BaseProxy.h"

class CommodityShowcaseProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(CommodityShowcaseProxy)

    // Ids with commas between them. The reply is a GoodsData, and what OPEN_CommodityShowcase_VIEW takes.
    void ShopGoodsListByGoodsids(const std::string& goods_ids, const Callback<Json>& success,
                                 const Callback<Json>& fail);
};
