// PayMoneyController: buying coins and diamonds.
#pragma once

#include "ui/mvc/BaseController.h"

class PayMoneyController final : public brask::uikit::BaseController {
    DESCRIBED(PayMoneyController)

    static void OpenPayDialog();                  // tells the user that there isn't enough money
    static void OfferVip(const std::string& why); // asks; a yes opens the purse
};
