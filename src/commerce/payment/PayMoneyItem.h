// PayMoneyItem: a pack of coins or diamonds in the purse. A tap buys it, or plays the advertisement that pays for it.
#pragma once

#include "commerce/payment/PaymentStruct.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class PayMoneyItem final : public Behaviour {
    DESCRIBED(PayMoneyItem)

    void SetItemData(const Shared<PaymentStruct::MoneyTable>& pack);
    void Tap();

private:
    void Wait(bool waits);
    void Show();

    Shared<PaymentStruct::MoneyTable> monTable;
    bool waits_ = false;

    // From the template.
    Ref<engine::Button> Buy;
    Ref<engine::Picture> Cell, Pile;
    Ref<engine::Label> Amount, Price;
    Ref<Node> Play, Dots;
};
