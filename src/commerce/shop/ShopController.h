// ShopController: opens the shop, and the goods in it.
#pragma once

#include "ui/mvc/BaseController.h"

class JumpTabData;

class ShopController final : public brask::uikit::BaseController {
    DESCRIBED(ShopController)

    static void OpenDetail_Other(const Shared<JumpTabData>& jumpTabData); // what a banner shows
};
