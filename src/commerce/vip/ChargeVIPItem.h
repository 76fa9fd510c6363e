// ChargeVIPItem: VIP time that can be bought, as one of several of which one is chosen.
//
//   cell->SetData(pack, isdiscount, {this, &UpdataOpenVipUIPlane::MoneyTableSet});
#pragma once

#include "commerce/payment/PaymentStruct.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

class ChargeVIPItem final : public Behaviour {
    DESCRIBED(ChargeVIPItem)
    using Pack = Shared<PaymentStruct::MoneyTable>;

    // Shows the packs in the cells of a toggle group. `chosen` is chosen if it is still among them, else the first one.
    static void Show(const Ref<Node>& cells, const PaymentStruct::PaymentVIP& vip,
                     const Pack& chosen, const Callback<Pack>& choose);
    // How much less the price is, in percent; 0 when that can't be told.
    static int PercentOff(const std::string& price, const std::string& before);

    void SetData(const Pack& pack, bool isdiscount, const Callback<Pack>& choose);
    void Click(); // chooses it

protected:
    void Created() override;

private:
    Ref<engine::Label> m_chargeName_txt, m_charge_text, m_chargeOriginal_text;
    Ref<Node> m_off;
    Ref<engine::Toggle> m_toggle;
    Pack thisdata;
    Callback<Pack> choose_;
};
