/*
 * Sells VIP time to the user, with packs to choose from and the time that a discount has left.
 * Payment data comes in through SetDate, which shows the packs and gets the choice back through
 * MoneyTableSet. ChargeClick sends the order for that pack. Its outcome goes two ways: to OnPaid
 * as long as this order is still wanted, and to Tell in any case.
 */
#include "commerce/vip/UpdataOpenVipUIPlane.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/vip/ChargeVIPItem.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(UpdataOpenVipUIPlane, Behaviour, FIELDS(m_toggleGrops, m_time, m_click_but),
         METHODS(Close, ChargeClick))

void UpdataOpenVipUIPlane::Open(const Shared<PaymentStruct::PaymentVIP>& vip) {
    // Active first, because SetDate only fills the plane while it is active.
    ThisNode().SetActive(true);
    SetDate(vip);
}
void UpdataOpenVipUIPlane::Close() {
    ThisNode().SetActive(false);
    m_click_but->SetBusy(false);
    // The outcome of a payment still under way no longer gets to OnPaid, so it can't close the
    // plane after it was opened again.
    order_.Next();
}

// New VIP time means that the payment has worked, even if the store hasn't answered.
void UpdataOpenVipUIPlane::SetDate(const Shared<PaymentStruct::PaymentVIP>& vip) {
    // Stored even while the plane is hidden, so that the next data can be compared with it. The
    // first data has nothing before it and closes nothing.
    auto before = std::exchange(m_vipData, vip);
    if (before && before->vip_etime != vip->vip_etime && m_click_but->IsBusy())
        Close();
    if (!ThisNode().IsActive())
        return;
    // Emptied first: if the new list has no packs, no old one stays chosen and ChargeClick does
    // nothing.
    auto chosen = std::exchange(currentClickChargeData, nullptr);
    m_click_but->SetInteractable(!vip->charge_list.empty());
    ChargeVIPItem::Show(m_toggleGrops, *vip, chosen, {this, &UpdataOpenVipUIPlane::MoneyTableSet});
    ShowTimeLeft();
}

void UpdataOpenVipUIPlane::ShowTimeLeft() {
    m_time->SetActive(m_vipData->discount_time > 0);
    if (m_vipData->IsDiscountOver())
        return PayMoneyController::RefreshList(); // the prices have changed
    m_time->Find("Text")->Get<engine::Label>()->SetText(
        Translated("优惠还剩{0}", {TimeLeft(m_vipData->DiscountLeft())}));
}

std::string UpdataOpenVipUIPlane::TimeLeft(int seconds) {
    constexpr int Hour = 3600, Day = 24 * Hour;
    // The first minute above an hour still counts as less than one: 3659 seconds do, 3660 show 1
    // hour.
    if (seconds < Hour + 60)
        return Translated("不到 1 小时");
    // Days begin at 25 hours: 89999 seconds show 24 hours, 90000 show 1 day. Both are rounded
    // down.
    bool inDays = seconds >= Day + Hour;
    return Translated(inDays ? "{0} 天" : "{0} 小时", {ToText(seconds / (inDays ? Day : Hour))});
}

void UpdataOpenVipUIPlane::MoneyTableSet(const Pack& pack) {
    currentClickChargeData = pack;
    m_click_but->ThisNode()
        .GetBelow<engine::Label>(Inactive::Include)
        ->SetText(Translated("支付 {0}", {pack->charge_name}));
}

// What the store answers counts also when the purse is closed by then.
static void Tell(ChargeOrder::Outcome outcome) {
    using Outcome = ChargeOrder::Outcome;
    // A cancelled payment gets no words and no new list.
    if (outcome == Outcome::Failed)
        Toast("没有付款成功");
    if (outcome == Outcome::Late)
        Toast("已付款，VIP 马上到账");
    if (outcome == Outcome::Paid || outcome == Outcome::Late)
        PayMoneyController::RefreshList(); // whatever shows the VIP time then has the new one
}

// The button stays off until the payment has ended, so that nobody pays twice.
void UpdataOpenVipUIPlane::ChargeClick() {
    if (!currentClickChargeData || m_click_but->IsBusy())
        return;
    if (m_vipData->IsDiscountOver()) {
        Toast("活动已结束"); // the price would be another one
        return PayMoneyController::RefreshList();
    }
    m_click_but->SetBusy(true);
    // Before IfWanted, so that the callback belongs to this order and no longer to an earlier one.
    order_.Next();
    auto ended = [onPaid = order_.IfWanted(this, &UpdataOpenVipUIPlane::OnPaid)](
                     ChargeOrder::Outcome outcome) {
        // OnPaid goes first and frees the button before Tell asks for the new list; SetDate would
        // otherwise take the new VIP time for an unanswered payment.
        onPaid(outcome);
        Tell(outcome);
    };
    ChargeOrder::Send({.chargeId = currentClickChargeData->charge_id},
                      Callback<ChargeOrder::Outcome>(ended));
}

void UpdataOpenVipUIPlane::OnPaid(ChargeOrder::Outcome outcome) {
    using Outcome = ChargeOrder::Outcome;
    m_click_but->SetBusy(false);
    // After a failure or cancelling the plane stays open with the same pack, ready for another
    // try.
    if (outcome == Outcome::Paid || outcome == Outcome::Late)
        Close();
}
