/*
 * Shows one colour with its lock and passes the user's choice up to the ChatColours above it.
 */
#include "chat/panel/DanmuColorLockItem.h"

#include "chat/panel/ChatColours.h"
#include "commerce/payment/PayMoneyController.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/UserRows.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"

DESCRIBE(DanmuColorLockItem, Behaviour, FIELDS(m_colot_but, m_rectColor, m_lock_but),
         METHODS(OnChosen, OnLocked))

bool DanmuColorLockItem::IsOpen(const Entry& entry) {
    // The level itself is enough: with `open_level` 3, VIP 3 may use the colour and VIP 2 may not.
    return MainAccountData::Instance()->userBase->vip_level >= engine::ToInt(entry->open_level);
}

Colour DanmuColorLockItem::ColourOf(const CFG_vantor_VIP_Prerogative& entry) {
    // Text that can't be read as a colour gives white.
    return Colour::Parse(entry.power_extend).value_or(Colour::White);
}

void DanmuColorLockItem::SetData(const Entry& entry, bool isChosen) {
    dataPre = entry;
    m_rectColor->SetColour(ColourOf(*entry));
    m_lock_but->SetActive(!IsOpen(entry));
    // Set without an event, so filling the item isn't taken for a tap. The chosen colour is then
    // reported by the direct call below, which needs dataPre to be set already.
    m_colot_but->SetOnSilently(isChosen);
    if (isChosen)
        OnChosen(true);
}

void DanmuColorLockItem::OnChosen(bool on) {
    if (on)
        ThisNode().GetAbove<ChatColours>()->DanmuColorSelect(dataPre);
}

void DanmuColorLockItem::OnLocked() { PayMoneyController::OfferVip("升级vip解锁弹幕颜色"); }
