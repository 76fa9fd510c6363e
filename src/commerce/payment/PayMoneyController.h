// PayMoneyController: the purse, where one gets coins, diamonds and VIP time. It opens by messages: PayMoneyView, and
// PayMoneyViewPage with one of its pages. See also Purse.h, and ChargeOrder.h for buying something for real money.
#pragma once

#include "commerce/dialog/Upright.h"
#include "core/util/Latest.h"
#include "ui/mvc/BaseController.h"

class PayMoneyView;

class PayMoneyController final : public brask::uikit::BaseController {
    DESCRIBED(PayMoneyController)

    enum Page { Diamonds, Coins, Earn, Vip };

    void Init() override;
    static Ref<PayMoneyController> Instance() { return instance_; }

    static void OpenPayDialog();                  // tells the user that there isn't enough money
    static void OfferVip(const std::string& why); // asks; a yes opens the purse
    static void RefreshList();                    // the packs may have changed

    Ref<PayMoneyView> payMoneyView;

private:
    void Open(int page);
    void Show(int page);
    void Close();
    void Leave(); // the room, or for another one
    void OnLetter();

    Latest asked_{this};
    Upright upright_; // for PayMoneyViewPage3, which turns the screen
    static inline Ref<PayMoneyController> instance_;
};
