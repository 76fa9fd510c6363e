/*
 * Shows a banner's picture and follows its jump on a tap. The page kind given to SetData picks the
 * way: the main controller at home, a detail page in the shop, otherwise an event with the jump's
 * id.
 */
#include "hub/banners/TopBannerItem.h"

#include "commerce/shop/ShopController.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/ui/Picture.h"
#include "hub/HomeBannerData.h"
#include "hub/MainController.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(TopBannerItem, Behaviour, FIELDS(RawImage), METHODS(OnClick))

void TopBannerItem::SetData(const Shared<HomeBannerData>& banner, TopBannerTyple typle) {
    homeBannerData = banner;
    topBannerTyple = typle;
    PicRefresh();
}

void TopBannerItem::PicRefresh() {
    // Reads the banner without a check, so SetData must have come first.
    PictureLoader::Show(RawImage, homeBannerData->banner_url, DownType::Texture);
}

void TopBannerItem::OnClick() {
    if (!homeBannerData) // null until the banners have come
        return;
    const auto& jump = homeBannerData->jumpTabData;
    // Home passes the jump on even if it is null; the other two stop without one.
    if (topBannerTyple == TopBannerTyple::home)
        return MainController::GetInstance()->JumpTabToScene(jump);
    if (!jump)
        return;
    if (topBannerTyple == TopBannerTyple::shop)
        ShopController::OpenDetail_Other(jump);
    else
        Watcher::Dispatch(MoxEventType::EnterUGC, jump->id);
}
