#include "commerce/payment/PayMoneyController.h"

#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(PayMoneyController, brask::uikit::BaseController)

void PayMoneyController::OpenPayDialog() { UniversalHnit::Show(2, "货币不足"); }
