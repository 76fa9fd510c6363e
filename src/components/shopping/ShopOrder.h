// ShopOrder: clothes that the user has on and buys. What was paid for stays on, also when the room is left and its
// ShopBuyUI gone.
#pragma once

#include "components/shopping/GoodsList.h"
#include "components/shopping/OwnLook.h"

class ShopBuyUI;

class ShopOrder final : public Record {
    DESCRIBED(ShopOrder)

    static void Send(const Shared<ShopOrder>& order);

    std::vector<RackPiece> pieces;
    OwnLook::Clothes garments; // to wear without the panel; none when the user doesn't want to
    Ref<ShopBuyUI> panel;

private:
    void OnBought();
    void OnNotBought(const Json& reply);
};
