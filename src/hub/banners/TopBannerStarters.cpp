/*
 * Each starter asks MainProxy for its banners once, when it is created, and has the answer handed
 * to the TopBannerNode beside it.
 */
#include "hub/banners/TopBannerStarters.h"

#include "hub/HomeBannerData.h"
#include "hub/MainProxy.h"
#include "hub/banners/TopBannerNode.h"

DESCRIBE(TopBannerToShop, Behaviour)
DESCRIBE(TopBannerToUGC, Behaviour)

void TopBannerToShop::Created() {
    MainProxy::GetShopBannerDatas(banners_,
                                  {Get<TopBannerNode>(), &TopBannerNode::ShowBanner_ToShop});
}

void TopBannerToUGC::Created() {
    MainProxy::GetUGCBannerDatas(banners_,
                                 {Get<TopBannerNode>(), &TopBannerNode::ShowBanner_ToUGC});
}
// The row is filled only once, so a later opening just fetches pictures that are still lacking.
void TopBannerToUGC::Enabled() { Get<TopBannerNode>()->PicRefresh(); }
