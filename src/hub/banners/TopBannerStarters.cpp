#include "hub/banners/TopBannerStarters.h"

#include "hub/HomeBannerData.h"
#include "hub/banners/TopBannerNode.h"
#include "server/WebController.h"

DESCRIBE(TopBannerToShop, Behaviour)
DESCRIBE(TopBannerToUGC, Behaviour)

void TopBannerToShop::Created() {
    WebController::Instance()->GetShopBannerDatas(
        banners_, {Get<TopBannerNode>(), &TopBannerNode::ShowBanner_ToShop});
}

void TopBannerToUGC::Created() {
    WebController::Instance()->GetUGCBannerDatas(
        banners_, {Get<TopBannerNode>(), &TopBannerNode::ShowBanner_ToUGC});
}
void TopBannerToUGC::Enabled() { Get<TopBannerNode>()->PicRefresh(); }
