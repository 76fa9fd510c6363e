/*
 * Opens and closes the page for trying on clothes by message, and looks after purchases that end
 * when their page has gone. Wear() collects these garments by slot, and PutOn() hands them to an
 * open panel or puts them on and saves the look. Without a player they wait in bought_ until one
 * is created.
 */
#include "components/shopping/SceneShopBuyClothController.h"

#include "components/shopping/ShopBuyUI.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SceneShopBuyClothController, brask::uikit::BaseController)
DESCRIBE(SceneShopBuyClothView, brask::uikit::BaseView)

void SceneShopBuyClothController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::SceneShopBuyClothView,
            {this, &SceneShopBuyClothController::OnOpenView});
    BindMsg(GameCustomEvent::SceneShopBuyClothViewClose,
            {this, &SceneShopBuyClothController::OnCloseView});
    Watcher::On(MessageTypes::createplayer, {this, [](const Ref<Player>&) { PutOn(); }});
}

void SceneShopBuyClothController::OnOpenView() {
    brask::uikit::UIManager::Open(sceneShopBuyClothView, EnumUIView::SceneShopBuyClothView);
}

void SceneShopBuyClothController::OnCloseView() {
    // The member is emptied before Close(), so a second message finds nothing to close.
    if (sceneShopBuyClothView)
        std::exchange(sceneShopBuyClothView, nullptr)->Close();
}

void SceneShopBuyClothController::Wear(const OwnLook::Clothes& bought) {
    // A later purchase for the same slot replaces the one that waits.
    for (const auto& [slot, garment] : bought)
        (*bought_)[slot] = garment;
    PutOn();
}

void SceneShopBuyClothController::PutOn() {
    if (bought_->empty() || !OwnPlayer())
        return; // there is none between two rooms
    // Emptied at once, as PutOn() runs again for each player created and must not repeat an old
    // purchase.
    auto bought = std::exchange(*bought_, {});
    if (auto panel = ShopBuyUI::Instance())
        return panel->Keep(bought);
    if (!OwnLook::Body())
        return;
    for (const auto& [slot, garment] : bought)
        OwnLook::Wear(slot, garment);
    OwnLook::Save();
}
