/*
 * Once the base view is created, takes the PayMoneyMono from the page's frame.
 */
#include "commerce/payment/PayMoneyView.h"

#include "commerce/payment/PayMoneyMono.h"

DESCRIBE(PayMoneyView, brask::uikit::BaseView)
DESCRIBE(PayMoneyViewLandscape, PayMoneyView)

void PayMoneyView::OnCreate() {
    BaseView::OnCreate();
    payMoneyMono = Frame()->Get<PayMoneyMono>();
}
