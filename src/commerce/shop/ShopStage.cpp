/*
 * Keeps the stage and its bar in step with ShopLook. Its Changed event only sets a flag, and the
 * next PerFrame redraws goods, buttons, count and price from it. TakeAllOff and OnShown change
 * ShopLook alone, while Buy hands what is for sale to the cart and opens that.
 */
#include "commerce/shop/ShopStage.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopLook.h"
#include "commerce/shop/ShopModel.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ShopStage, Behaviour, FIELDS(Stage, Last, TakeOff, Bar, LastName, Count, Coins, Diamonds),
         METHODS(TakeAllOff, OpenPage, Buy))

void ShopStage::Enabled() {
    Watcher::On(ShopLook::Changed, {this, &ShopStage::OnLook});
    // Changes made while this was disabled weren't heard, so each enabling asks for one redraw.
    OnLook();
}
void ShopStage::Disabled() { Watcher::Off(ShopLook::Changed, {this, &ShopStage::OnLook}); }

// A frame later, so that several changes are one.
void ShopStage::PerFrame() {
    // The flag falls before Refresh runs, so a change raised during it still gets its own redraw a
    // frame later.
    if (std::exchange(isNew_, false))
        Refresh();
}

// Takes off what didn't come, so that the next tap asks for it again.
void ShopStage::OnShown(bool isWhole) {
    if (isWhole)
        return;
    Toast("加载失败");
    const auto missing = Stage->Missing();
    for (const auto& goods : missing)
        ShopLook::Instance()->TakeOff(goods->goods_id);
}

void ShopStage::Refresh() {
    auto look = ShopLook::Instance();
    Stage->Show(look->Worn(), {this, &ShopStage::OnShown});
    bool isDressed = !look->Worn().empty();
    TakeOff->SetActive(isDressed);
    Last->SetActive(isDressed);
    if (isDressed)
        LastName->SetText(GoodsCell::NameOf(*look->Worn().back()));
    // Counted from ForSale, not Worn: with three goods worn and two of them for sale, the buttons
    // show and the bar says 2.
    int number = int(look->ForSale().size());
    Bar->SetActive(number > 0);
    Count->SetText(Format(Translated("一共{0}件"), number));
    auto cost = look->Cost();
    PriceTag::ShowSum(Coins, cost.coins, Diamonds, cost.diamonds);
}

void ShopStage::TakeAllOff() { ShopLook::Instance()->Clear(); }

void ShopStage::OpenPage() {
    if (const auto& worn = ShopLook::Instance()->Worn(); !worn.empty())
        ShopController::OpenDetail(worn.back());
}

// Puts what the user has on there into the cart, and ticks nothing else in it.
void ShopStage::Buy() {
    std::vector<std::string> ids;
    for (const auto& goods : ShopLook::Instance()->ForSale())
        ids.push_back(goods->goods_id);
    auto cart = ShopModel::Instance();
    cart->AddShopCartGoods(ids);
    // The order matters: unticking after the adding also covers the new goods, and only then are
    // the wanted ones ticked.
    cart->ChangeAllShopCartSelect(false);
    for (const std::string& id : ids)
        cart->ChangeShpCartGoodsSelect(id, true);
    ShopController::Instance()->OpenShopCart();
}
