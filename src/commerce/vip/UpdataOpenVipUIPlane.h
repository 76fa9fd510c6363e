// UpdataOpenVipUIPlane: the sheet that sells VIP time.
#pragma once

#include "commerce/payment/ChargeOrder.h"
#include "commerce/payment/PaymentStruct.h"
#include "core/util/Latest.h"

namespace engine {
class Button;
}

class UpdataOpenVipUIPlane final : public Behaviour {
    DESCRIBED(UpdataOpenVipUIPlane)
    using Pack = Shared<PaymentStruct::MoneyTable>;

    void Open(const Shared<PaymentStruct::PaymentVIP>& vip);
    void SetDate(const Shared<PaymentStruct::PaymentVIP>& vip); // another list came
    void Close();

    void MoneyTableSet(const Pack& pack); // it is chosen
    void ChargeClick();

    // For how long lower prices stay: "2 days".
    static std::string TimeLeft(int seconds);

private:
    void OnPaid(ChargeOrder::Outcome outcome); // the last order
    void ShowTimeLeft();

    Ref<Node> m_toggleGrops, m_time;
    Ref<engine::Button> m_click_but;
    Pack currentClickChargeData;
    Shared<PaymentStruct::PaymentVIP> m_vipData;
    Latest order_{this};
};
