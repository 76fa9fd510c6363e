#include "commerce/payment/PayMoneyController.h"

#include "commerce/payment/ChargeOrder.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "core/events/MessageTypes.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/dialogs/HintBillboard.h"

DESCRIBE(PayMoneyController, brask::uikit::BaseController)

void PayMoneyController::Init() {
    BaseController::Init();
    instance_ = this;
    Watcher::On(MessageTypes::paymentOrderInfoSure, &ChargeOrder::AskNow);
}

void PayMoneyController::RefreshList() { PayMoneyProxy::GetPaymentList({}); }

void PayMoneyController::OpenPayDialog() { Toast("货币不足"); }

void PayMoneyController::OfferVip(const std::string& why) {
    auto answer = [](bool yes) {
        if (yes)
            FeatureDoor::Open(GameCustomEvent::PayMoneyViewPage, int(Vip));
    };
    HintBillboard::Show("提示", why, Callback<bool>(answer));
}
