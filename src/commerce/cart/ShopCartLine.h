// ShopCartLine: a line of the cart: how many of what, whether it is ticked, and the way out.
#pragma once

#include "commerce/cart/UIShopCart.h"

class ShopCartLine final : public Behaviour {
    DESCRIBED(ShopCartLine)

    void Show(const UIShopCart::Line& line);
    void Tick(bool isOn);
    void TakeOne();
    void TakeOut();

protected:
    void Created() override;

private:
    UIShopCart::Line line_;
    Ref<engine::Toggle> On;
    Ref<engine::Label> Many;
    Ref<Node> Price, Why, Less, Bin;
};
