/*
 * Draws the VIP page from the newest list of packs and leads to buying time or giving it away.
 * Show takes the VIP record out of PayMoneyProxy, keeps it in m_vipData and hands it to the head,
 * the list of powers and the sheet. It runs when the page opens and again when the user's own data
 * is announced as changed. The two click handlers pass on what Show kept.
 */
#include "commerce/vip/UpgradeVIPNodeUI.h"

#include "avatar/stage/AvatarStage.h"
#include "commerce/offers/OwnFigure.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/vip/UpdataOpenVipUIPlane.h"
#include "commerce/vip/UpdataVIPMIDUIOperation.h"
#include "commerce/vip/UpdateVIPOperation.h"
#include "commerce/vip/VipFuntion.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UpgradeVIPNodeUI, PaymentMoneyNodeUIBase,
         FIELDS(Stage, m_sendOther_but, m_foot, m_activeVip_but, m_top_uiOperat, m_mid_uiOperat,
                m_openVipPlane),
         METHODS(ActiveVipEventHandle, PresentVipEventHandle))

// Every list of packs brings the user's VIP time along, also after a purchase.
void UpgradeVIPNodeUI::Enabled() {
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &UpgradeVIPNodeUI::OnStanding});
}
void UpgradeVIPNodeUI::Disabled() {
    // Takes the same object and method as On did, so that a page which is switched off is no
    // longer redrawn.
    Watcher::Off(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &UpgradeVIPNodeUI::OnStanding});
}
void UpgradeVIPNodeUI::OnStanding(const bool& isOwn, const Shared<MasterData>&) {
    if (isOwn)
        Show();
}

void UpgradeVIPNodeUI::Open(const Json& data) {
    PaymentMoneyNodeUIBase::Open(data);
    // The figure is put on the stage only if none stands there, so opening the page again keeps
    // it.
    if (!Stage->Avatar())
        OwnFigure::Show(Stage);
    Show();
    // The page is drawn first, even with nothing to show, and a list is asked for only if none has
    // brought a VIP record.
    if (!m_vipData)
        PayMoneyController::RefreshList();
}

void UpgradeVIPNodeUI::Close() {
    // After ActiveVipEventHandle the sheet hangs beside this page and no longer under it, so it
    // has to be closed by itself.
    m_openVipPlane->Close();
    PaymentMoneyNodeUIBase::Close();
}

void UpgradeVIPNodeUI::Show() {
    const auto& list = *PayMoneyProxy::paymentStruct;
    m_vipData = list ? list->payment_vip : nullptr;
    // Without a list the parts are drawn from an empty record, while m_vipData stays null and so
    // still tells that none came.
    auto vip = m_vipData ? m_vipData : Create<PaymentStruct::PaymentVIP>();
    const bool isVip = VipFuntion::LevelNow(vip->vip_level, vip->vip_etime) > 0;
    // Hidden before a list came, and for a VIP whose time never ends, since there is nothing left
    // to renew.
    m_foot->SetActive(m_vipData && !(isVip && vip->vip_etime == -1));
    m_sendOther_but->SetActive(bool(m_vipData));
    // The label has to be found even while it is switched off.
    ShowTranslated(m_activeVip_but->GetBelow<engine::Label>(Inactive::Include),
                   isVip ? "续费 VIP" : "成为 VIP");
    m_top_uiOperat->SetData(*vip);
    m_mid_uiOperat->SetData(*vip);
    m_openVipPlane->SetDate(vip);
}

void UpgradeVIPNodeUI::ActiveVipEventHandle() {
    // The purse's bar and tabs lie on this page, but not on the sheet.
    m_openVipPlane->ThisNode().SetParent(ThisNode().Parent(), Keep::LocalPlace);
    m_openVipPlane->Open(m_vipData);
}

void UpgradeVIPNodeUI::PresentVipEventHandle() {
    SendMessage(GameCustomEvent::GiftVIPWindowView_Open, m_vipData);
}
