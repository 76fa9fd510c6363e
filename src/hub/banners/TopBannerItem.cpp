#include "hub/banners/TopBannerItem.h"

#include "engine/ui/Picture.h"
#include "hub/HomeBannerData.h"
#include "hub/MainController.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(TopBannerItem, Behaviour, FIELDS(RawImage), METHODS(OnClick))

void TopBannerItem::SetData(const Shared<HomeBannerData>& banner) {
    homeBannerData = banner;
    PictureLoader::Show(RawImage, banner->banner_url, DownType::Texture);
}

void TopBannerItem::OnClick() {
    MainController::GetInstance()->JumpTabToScene(homeBannerData->jumpTabData);
}
