/*
 * Shows VIP packs as toggles, of which one is chosen, and works out their discounts. Show fills a
 * cell for each pack through SetData and then clicks one. A tap by the user and Click both end in
 * `choose_`, which hands the pack to the window around the cells.
 */
#include "commerce/vip/ChargeVIPItem.h"

#include "commerce/vip/VipCells.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"

#include <algorithm>

DESCRIBE(ChargeVIPItem, Behaviour,
         FIELDS(m_chargeName_txt, m_charge_text, m_chargeOriginal_text, m_off, m_toggle))

void ChargeVIPItem::Show(const Ref<Node>& cells, const PaymentStruct::PaymentVIP& vip,
                         const Pack& chosen, const Callback<Pack>& choose) {
    Ref<ChargeVIPItem> first, same;
    VipCells::Show(cells, cells->Child(0), vip.charge_list, [&](Node& cell, const Pack& pack) {
        auto item = cell.Get<ChargeVIPItem>();
        item->SetData(pack, vip.discount_time != 0, choose);
        if (!first)
            first = item;
        // Compared by id, because a list that was loaded again has new records for the same packs.
        if (chosen && pack->charge_id == chosen->charge_id)
            same = item;
    });
    // With no packs at all nothing is clicked, so the caller must clear its former choice itself
    // if that matters.
    if (first)
        (same ? same : first)->Click();
}

// "€11.99" and "11,99 €" alike, as long as both are written in the same way.
int ChargeVIPItem::PercentOff(const std::string& price, const std::string& before) {
    // Keeps the digits only: "€11.99" becomes 1199.
    auto numberOf = [](const std::string& text) {
        std::string digits;
        std::ranges::copy_if(text, std::back_inserter(digits),
                             [](char c) { return c >= '0' && c <= '9'; });
        return engine::ToLong(digits);
    };
    // Digits after the last point or comma: 2 for "11,99 €", 0 for "12 €". Only with equal counts
    // are the bare digits of two prices on the same scale.
    auto decimalsOf = [](const std::string& text) {
        std::size_t point = text.find_last_of(".,"), end = text.find_last_of("0123456789");
        return point == text.npos || end == text.npos || end < point ? 0 : end - point;
    };
    long long now = numberOf(price), then = numberOf(before);
    bool isLess = now > 0 && now < then && decimalsOf(price) == decimalsOf(before);
    // Rounded down: 1199 instead of 1999 is 800 * 100 / 1999, so 40. Since `now` is above 0,
    // `then` can't be 0 here.
    return isLess ? int((then - now) * 100 / then) : 0;
}

void ChargeVIPItem::Created() {
    // Ignores the toggle that goes off when another is chosen, and a change that comes before
    // SetData has given a pack.
    m_toggle->changed.Add({this, [this](bool isOn) {
                               if (isOn && thisdata)
                                   choose_(thisdata);
                           }});
}

void ChargeVIPItem::SetData(const Pack& pack, bool isdiscount, const Callback<Pack>& choose) {
    thisdata = pack;
    choose_ = choose;
    ShowTranslated(m_chargeName_txt, pack->charge_desc);
    m_charge_text->SetText(pack->charge_name);
    const std::string before = pack->charge_name_origin;
    // 0 hides both the former price and the sign, so a discount that can't be worked out isn't
    // shown.
    const int off = isdiscount ? PercentOff(pack->charge_name, before) : 0;
    m_chargeOriginal_text->ThisNode().SetActive(off > 0);
    m_chargeOriginal_text->SetText(Translated("原价 {0}", {before}));
    if (!m_off) // narrow cells have no such sign
        return;
    m_off->SetActive(off > 0);
    m_off->Find("Label")->Get<engine::Label>()->SetText("-" + ToText(off) + "%");
}

// SetOn gets to `choose_` through the listener from Created, which is silent when the toggle is on
// already.
void ChargeVIPItem::Click() {
    if (m_toggle->IsOn())
        choose_(thisdata); // tapped again, since its pack may have changed
    else
        m_toggle->SetOn(true);
}
