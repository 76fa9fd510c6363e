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
    return MainAccountData::Instance()->userBase->vip_level >= engine::ToInt(entry->open_level);
}

void DanmuColorLockItem::SetData(const Entry& entry, bool isChosen) {
    dataPre = entry;
    if (auto colour = Colour::Parse(entry->power_extend)) {
        curColor = *colour;
        m_rectColor->SetColour(curColor);
    }
    m_lock_but->SetActive(!IsOpen(entry));
    m_colot_but->SetOnSilently(isChosen);
    if (isChosen)
        OnChosen(true);
}

void DanmuColorLockItem::OnChosen(bool on) {
    if (on)
        ThisNode().GetAbove<ChatColours>()->DanmuColorSelect(curColor, dataPre);
}

void DanmuColorLockItem::OnLocked() { PayMoneyController::OfferVip("升级vip解锁弹幕颜色"); }
