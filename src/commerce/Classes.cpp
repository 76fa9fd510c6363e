#include "commerce/Classes.h"

#include "commerce/payment/UniversalMoneyTip.h"

void RegisterCommerceClasses() { engine::RegisterTypes<UniversalMoneyTip>(); }
