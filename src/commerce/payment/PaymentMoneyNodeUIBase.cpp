/*
 * Shows or hides the page's node; the data is left to subclasses.
 */
#include "commerce/payment/PaymentMoneyNodeUIBase.h"

DESCRIBE(PaymentMoneyNodeUIBase, Behaviour, METHODS(Close))

void PaymentMoneyNodeUIBase::Open(const Json&) { ThisNode().SetActive(true); }
void PaymentMoneyNodeUIBase::Close() { ThisNode().SetActive(false); }
