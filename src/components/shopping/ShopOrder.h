// ShopOrder: clothes that the user has on and buys. The answer counts wherever it comes: what was paid for stays on, also
// when the room is left and its ShopBuyUI gone.
#pragma once

#include "components/shopping/GoodsList.h"
#include "components/shopping/OwnLook.h"

class ShopBuyUI;

class ShopOrder final : public Record {
    DESCRIBED(ShopOrder)

    static void Send(const Shared<ShopOrder>& order);

    std::vector<RackPiece> pieces;
    int coins = 0, diamonds = 0;
    OwnLook::Clothes garments; // to wear without the panel; none when the user doesn't want to
    Ref<ShopBuyUI> panel;

private:
    static void OnRefused(const Shared<ShopOrder>& order, const Json& reply);
    void OnChecked(const Json& rack, const Json& reply);
    void OnBought();
    void OnNotBought(const Json& reply);
};
