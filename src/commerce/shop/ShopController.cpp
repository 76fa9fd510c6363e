#include "commerce/shop/ShopController.h"

#include "commerce/shop/GoodBase.h"
#include "hub/HomeBannerData.h"
#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(ShopController, brask::uikit::BaseController)

void ShopController::Init() {
    BaseController::Init();
    instance_ = this;
}

void ShopController::OpenDetail(const Shared<GoodBase>& goods) {
    FeatureDoor::Open(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, goods);
}

void ShopController::OpenDetail_Other(const Shared<JumpTabData>&) { FeatureDoor::NotYetBuilt(); }
void ShopController::OpenShopCart(const Callback<>&, const Callback<>&, const Callback<>&) {
    FeatureDoor::NotYetBuilt();
}
void ShopController::JumpToScene(const Shared<GoodDetail>&) { FeatureDoor::NotYetBuilt(); }
void ShopController::LeaveScene() { FeatureDoor::NotYetBuilt(); }
void ShopController::LeaveSceneToShopCart(const Shared<GoodDetail>&) { FeatureDoor::NotYetBuilt(); }
