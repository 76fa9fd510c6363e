/*
 * Draws one pack and starts its purchase. SetItemData gives the cell its pack, Show derives every
 * visible part from that pack and waits_, and Tap sets waits_ until the order or the advertisement
 * reports back. PayMoneyMono uses cells again for other packs, so both the waiting and the report
 * are tied to a charge_id.
 */
#include "commerce/payment/PayMoneyItem.h"

#include "commerce/adverts/FreePack.h"
#include "commerce/payment/ChargeOrder.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(PayMoneyItem, Behaviour, FIELDS(Buy, Cell, Pile, Amount, Price, Play, Dots), METHODS(Tap))

void PayMoneyItem::SetItemData(const Shared<PaymentStruct::MoneyTable>& pack) {
    // Must come before monTable is replaced. A new list with the same pack in this cell keeps the
    // waiting, so a refresh doesn't make the button tappable again.
    if (monTable && monTable->charge_id != pack->charge_id)
        waits_ = false; // another pack waited for the store
    monTable = pack;
    PictureLoader::Show(Pile, pack->charge_icon, DownType::Texture);
    Cell->SetFill(pack->IsDiamonds() ? "mood_sky" : "mood_lemon");
    const std::string amount = pack->IsDiamonds() ? pack->charge_zs : pack->charge_jb;
    Amount->SetText(MainAccountData::MoneyNumShow(amount));
    Show();
}

void PayMoneyItem::Show() {
    const bool isForAdvert = monTable->IsForAdvert();
    // Only free packs run out: with charge_num_left at 0 the button is off and the text puts the
    // user off until tomorrow. For a paid pack the number isn't looked at.
    const bool isThere = !isForAdvert || monTable->charge_num_left > 0;
    Buy->SetInteractable(isThere && !waits_);
    Dots->SetActive(waits_);
    Price->ThisNode().SetActive(!waits_);
    Play->SetActive(isForAdvert && isThere && !waits_);
    if (isForAdvert)
        ShowTranslated(Price, isThere ? "免费" : "明天再来");
    else
        Price->SetText(monTable->charge_name);
}

void PayMoneyItem::Wait(bool waits) {
    waits_ = waits;
    Show();
}

// Tells the user, also when the purse is closed by then.
static void Tell(const ChargeOrder::Outcome& outcome) {
    if (outcome == ChargeOrder::Outcome::Late)
        Toast("已付款，稍后到账");
    if (outcome == ChargeOrder::Outcome::Failed)
        Toast("支付失败");
}

void PayMoneyItem::Tap() {
    Wait(true);
    // If the cell has another pack by then, SetItemData has ended the old waiting, and this report
    // mustn't end that of the new pack.
    Callback<> opened = {this, [this, id = monTable->charge_id] {
                             if (id == monTable->charge_id)
                                 Wait(false);
                         }};
    if (monTable->IsForAdvert())
        return FreePack::Watch(monTable->charge_id, opened);
    ChargeOrder::Send({.chargeId = monTable->charge_id, .mayBeTwo = true}, &Tell, opened);
}
