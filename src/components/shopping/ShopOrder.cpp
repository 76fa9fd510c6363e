/*
 * Sends the pieces of an order as lines and passes the outcome to the panel, if it is still there.
 * Without one, a purchase goes to SceneShopBuyClothController, which puts the garments on when it
 * can.
 */
#include "components/shopping/ShopOrder.h"

#include "commerce/shop/GoodsOrder.h"
#include "components/shopping/SceneShopBuyClothController.h"
#include "components/shopping/ShopBuyUI.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ShopOrder, Record)

void ShopOrder::Send(const Shared<ShopOrder>& order) {
    GoodsOrder::Lines lines;
    for (const RackPiece& piece : order->pieces)
        lines.push_back(
            GoodsOrder::Of(piece.purchase->goods_id, piece.purchase->goods_num).front());
    // Both callbacks hold the shared order, which keeps it alive until the answer though the panel
    // may have let go of it.
    GoodsOrder::Send(lines, Callback<Shared<GoodsBuy>>([=](const auto&) { order->OnBought(); }),
                     Callback<Json>([=](const Json& reply) { order->OnNotBought(reply); }));
}

void ShopOrder::OnBought() {
    // Marked before the panel hears of it, because its UpdateCart() drops pieces by asking
    // IsOwned().
    for (const RackPiece& piece : pieces)
        piece.SetOwned();
    if (panel)
        return panel->OnBought();
    Toast("恭喜获得");
    SceneShopBuyClothController::Wear(garments);
}

void ShopOrder::OnNotBought(const Json& reply) {
    GoodsOrder::SayRefused(reply);
    if (panel)
        panel->OnNotBought();
}
