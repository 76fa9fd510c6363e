#include "commerce/showcase/CommodityShowcaseController.h"

DESCRIBE(CommodityShowcaseController, brask::uikit::BaseController)

void CommodityShowcaseController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
void CommodityShowcaseController::SetCallAction(const Callback<bool>&) { NotYetBuilt(); }
