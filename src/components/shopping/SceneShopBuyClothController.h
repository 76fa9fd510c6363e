// SceneShopBuyClothController: opens and closes the page with what the user tries on in a room. What it shows and does
// is in ShopBuyUI.
#pragma once

#include "components/shopping/OwnLook.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class SceneShopBuyClothView final : public brask::uikit::BaseView {
    DESCRIBED(SceneShopBuyClothView)
    SceneShopBuyClothView()
        : BaseView({.mPrefabPath = "BuyWardrobe/ShopBuy", .mRootNodeLayer = UILayer::Popup}) {}
};

class SceneShopBuyClothController final : public brask::uikit::BaseController {
    DESCRIBED(SceneShopBuyClothController)

    void Init() override;

    // What was bought, when the page on which it was has gone.
    static void Wear(const OwnLook::Clothes& bought);

private:
    static void PutOn();
    void OnOpenView();
    void OnCloseView();

    Ref<SceneShopBuyClothView> sceneShopBuyClothView;
    static inline PerWorld<OwnLook::Clothes> bought_; // waits for the user's avatar
};
