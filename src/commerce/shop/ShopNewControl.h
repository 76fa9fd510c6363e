// ShopNewControl: a page for a second shop, which has nothing to sell yet. Scripts may open and fill it.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class ShopNewView;

class ShopNewControl final : public brask::uikit::BaseController {
    DESCRIBED(ShopNewControl)

    static Ref<ShopNewControl> Instance() { return instance_; }
    void Init() override;
    void hide_ShopTwoView();

private:
    static inline Ref<ShopNewControl> instance_;
};

class ShopNewView final : public brask::uikit::BaseView {
    DESCRIBED(ShopNewView)
    ShopNewView()
        : BaseView({.mPrefabPath = "ShopNew/UIShopNew", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
};
