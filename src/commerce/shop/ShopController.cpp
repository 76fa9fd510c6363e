#include "commerce/shop/ShopController.h"

#include "hub/HomeBannerData.h"

DESCRIBE(ShopController, brask::uikit::BaseController)

void ShopController::OpenDetail_Other(const Shared<JumpTabData>&) { NotYetBuilt(); }
