/*
 * Shows the user's balances zs and jb in a talk. Show builds the view from its template only if
 * the talk has none below it, so repeated calls add no second one; Created fills the labels at
 * once and has them refreshed on CalculateMoneyEvent.
 */
#include "npc/people/NPCSellView.h"

#include "config/account/MainAccountData.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(NPCSellView, Behaviour, FIELDS(txt_jb, txt_zs))

using brask::uikit::Emvc;

void NPCSellView::Show(const Ref<Node>& talk) {
    if (!talk->GetBelow<NPCSellView>())
        engine::BuildTemplate("UI/Talk/NPCSellView", talk);
}

void NPCSellView::Created() {
    RefreshMoney({});
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CalculateMoneyEvent,
                                          {this, &NPCSellView::RefreshMoney});
}

void NPCSellView::RefreshMoney(const Any&) {
    auto account = MainAccountData::Instance();
    // Without an account, the labels keep what they show.
    if (!account)
        return;
    txt_zs->SetText(MainAccountData::MoneyNumShow(account->userBase->zs));
    txt_jb->SetText(MainAccountData::MoneyNumShow(account->userBase->jb));
}
