#include "commerce/shop/ShopController.h"

#include "hub/HomeBannerData.h"
#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(ShopController, brask::uikit::BaseController)

void ShopController::OpenDetail_Other(const Shared<JumpTabData>&) { FeatureDoor::NotYetBuilt(); }
