#include "components/shopping/ShopOrder.h"

#include "components/shopping/SceneShopBuyClothController.h"
#include "components/shopping/ShopBuyUI.h"
#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"
#include "proto/records/UserClothElementData.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ShopOrder, Record)

// By goods, what this run has paid for: the purse that shows knows of it.
static PerWorld<std::set<std::string>> paid;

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
    // They weren't when the order was made, so they were paid for since: by this order, whose answer was lost or which
    // went out twice, or on another device.
    auto isKnown = [](const RackPiece& piece) { return paid->contains(piece.goods->goods_id); };
    if (std::ranges::none_of(pieces, isKnown))
        MainAccountData::Instance()->CalculateMoney(-coins, -diamonds);
    OnBought();
}

void ShopOrder::OnBought() {
    for (const RackPiece& piece : pieces) {
        piece.SetOwned(true);
        paid->insert(piece.goods->goods_id);
    }
    if (panel)
        return panel->OnBought();
    Toast("恭喜获得");
    SceneShopBuyClothController::Wear(garments);
}

void ShopOrder::OnNotBought(const Json& reply) {
    const std::string code = reply["code"].AsText();
    bool isTold = reply.IsNull() || code == "888886" || code == "888888"; // by the link itself
    if (!isTold)
        Toast("购买失败");
    if (panel)
        panel->OnNotBought();
}
