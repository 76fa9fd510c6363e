#include "commerce/payment/PayMoneyController.h"

#include "ui/dialogs/FeatureDoor.h"
#include "ui/dialogs/HintBillboard.h"

DESCRIBE(PayMoneyController, brask::uikit::BaseController)

void PayMoneyController::OpenPayDialog() { Toast("货币不足"); }

void PayMoneyController::OfferVip(const std::string& why) {
    auto answer = [](bool yes) {
        constexpr int purse = 3;
        if (yes)
            FeatureDoor::Open(GameCustomEvent::PayMoneyViewPage, purse);
    };
    HintBillboard::Show("提示", why, Callback<bool>(answer));
}
