#include "commerce/Classes.h"

#include "commerce/payment/UniversalMoneyTip.h"
#include "commerce/showcase/CommodityShowcaseProxy.h"

void RegisterCommerceClasses() {
    engine::RegisterTypes<UniversalMoneyTip, CommodityShowcaseProxy>();
}
