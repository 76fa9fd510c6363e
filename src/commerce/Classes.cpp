#include "commerce/Classes.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/UniversalMoneyTip.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/shop/ShopController.h"
#include "commerce/showcase/CommodityShowcaseController.h"
#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "commerce/showcase/CommodityShowcaseView.h"

void RegisterCommerceClasses() {
    engine::RegisterTypes<UniversalMoneyTip, CommodityShowcaseController, CommodityShowcaseProxy,
                          CommodityShowcaseView, UICommodityShowcase,
                          UICommodityShowcase_ListItem>();
    engine::RegisterTypes<ShopController, GoodsStage>();
    engine::RegisterTypes<PayMoneyController, PayMoneyProxy>();
}
