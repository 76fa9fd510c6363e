#include "components/shopping/SceneShopBuyClothController.h"

#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SceneShopBuyClothController, brask::uikit::BaseController)
DESCRIBE(SceneShopBuyClothView, brask::uikit::BaseView)

using brask::events::GameCustomEvent;

void SceneShopBuyClothView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "BuyWardrobe/ShopBuy";
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
}

void SceneShopBuyClothController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::SceneShopBuyClothView,
            {this, &SceneShopBuyClothController::OnOpenView});
    BindMsg(GameCustomEvent::SceneShopBuyClothViewClose,
            {this, &SceneShopBuyClothController::OnCloseView});
}

void SceneShopBuyClothController::OnOpenView() {
    if (!sceneShopBuyClothView)
        sceneShopBuyClothView = brask::uikit::UIManager::Inst()
                                    ->PushView(EnumUIView::SceneShopBuyClothView)
                                    .As<SceneShopBuyClothView>();
}

void SceneShopBuyClothController::OnCloseView() {
    if (sceneShopBuyClothView)
        std::exchange(sceneShopBuyClothView, nullptr)->Close();
}
