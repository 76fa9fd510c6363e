// SceneShopBuyClothController: opens and closes the page with what the user tries on in a room. What it shows and does
// is in ShopBuyUI.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class SceneShopBuyClothView final : public brask::uikit::BaseView {
    DESCRIBED(SceneShopBuyClothView)

protected:
    void ParseViewCfgData() override;
};

class SceneShopBuyClothController final : public brask::uikit::BaseController {
    DESCRIBED(SceneShopBuyClothController)

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    Ref<SceneShopBuyClothView> sceneShopBuyClothView;
};
