// ShopScenePreview: the bar over a room that is for sale, while the user walks about in it; see ShopController.
#pragma once

#include "ui/mvc/BaseView.h"

class GoodDetail;

class ShopScenePreview final : public brask::uikit::BaseView {
    DESCRIBED(ShopScenePreview)
    ShopScenePreview() : BaseView({.mPrefabPath = "Shop/UIShopScenePreview"}) {}

    void OnCreate() override;
    void OpenView(const Shared<GoodDetail>& goods);

private:
    Shared<GoodDetail> DetailData;
};
