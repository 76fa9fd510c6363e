#include "components/shopping/ShopOrder.h"

#include "avatar/record/UserClothElementData.h"
#include "components/shopping/SceneShopBuyClothController.h"
#include "components/shopping/ShopBuyUI.h"
#include "config/account/MainAccountData.h"
#include "server/calls/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ShopOrder, Record)

// Nobody's callbacks, here and below: the money goes off the account also when the panel is gone.
void ShopOrder::Send(const Shared<ShopOrder>& order) {
    Json goods = Json::Array();
    for (const RackPiece& piece : order->pieces)
        goods.Append(engine::ToJson(piece.purchase));
    SharedCall::Ask(PROTOCOLS::shop_shopGoodsBuy, {{"goods_list", goods.Write()}},
                    Callback<Json>([=](const Json&) { order->OnBought(); }),
                    Callback<Json>([=](const Json& reply) { OnRefused(order, reply); }),
                    Asking::Once);
}

// A lost answer may have been a yes, and a no mean that it is the user's already.
void ShopOrder::OnRefused(const Shared<ShopOrder>& order, const Json& reply) {
    std::vector<std::string> ids;
    for (const RackPiece& piece : order->pieces)
        ids.push_back(piece.cloth->element_id);
    SharedCall::Ask("room/roomDisplayrack", {{"element_ids", engine::Join(ids, ",")}},
                    Callback<Json>([=](const Json& rack) { order->OnChecked(rack, reply); }),
                    Callback<Json>([=](const Json&) { order->OnNotBought(reply); }));
}

void ShopOrder::OnChecked(const Json& rack, const Json& reply) {
    for (const auto& goods : SharedCall::Rows<GoodsList>(rack["goods_list"]))
        for (const RackPiece& piece : pieces)
            if (std::string(piece.goods->goods_id) == std::string(goods->goods_id))
                piece.SetOwned(goods->haved == 1);
    if (!std::ranges::all_of(pieces, &RackPiece::IsOwned))
        return OnNotBought(reply);
    if (reply.IsNull())
        MainAccountData::Instance()->CalculateMoney(-coins, -diamonds);
    OnBought();
}

void ShopOrder::OnBought() {
    for (const RackPiece& piece : pieces)
        piece.SetOwned(true);
    if (panel)
        return panel->OnBought();
    UniversalHnit::Show(2, "恭喜获得");
    SceneShopBuyClothController::Wear(garments);
}

void ShopOrder::OnNotBought(const Json& reply) {
    const std::string code = reply["code"].AsText();
    bool isTold = reply.IsNull() || code == "888886" || code == "888888"; // by the link itself
    if (!isTold)
        UniversalHnit::Show(2, "购买失败");
    if (panel)
        panel->OnNotBought();
}
