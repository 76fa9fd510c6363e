/*
 * Switches between the purse's pages and fills the list of packs. A tapped tab and ShowPage both
 * end in Open, which sets indexPage, switches the panels and then draws the packs from
 * PayMoneyProxy::paymentStruct. Diamonds and coins share one list node, while earning and VIP time
 * have panels of their own. Refresh draws again from a newer list without changing the page.
 */
#include "commerce/payment/PayMoneyMono.h"

#include "avatar/stage/AvatarStage.h"
#include "commerce/offers/OwnFigure.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyItem.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/PaymentMoneyNodeUIBase.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(PayMoneyMono, Behaviour,
         FIELDS(tabs, m_chargList_game, First, Packs, m_FreeCoinsList_game, m_UpgradeVIPList_game,
                Title, Figure),
         METHODS(Return, ShowFirstCharge))

using Page = PayMoneyController::Page;

void PayMoneyMono::Created() {
    // The template's first cell is also the one that ShowPacks copies, so packs_ must never be
    // empty after this.
    packs_ = {Packs->Child(0)->Get<PayMoneyItem>()};
    for (int page = 0; page < int(tabs.size()); ++page)
        tabs[std::size_t(page)]->changed.Add({this, [=, this](bool isOn) {
                                                  if (isOn)
                                                      Open(page);
                                              }});
}

void PayMoneyMono::Return() {
    Watcher::Dispatch(MessageTypes::PayMoneyReturn);
    SendMessage(GameCustomEvent::PayMoneyViewClose);
}

// -- The pages -----------------------------------------------------------------------------------------------------

void PayMoneyMono::ShowPage(int page) {
    if (page < 0 || page >= int(tabs.size()))
        return Log::Warning("the purse has no page " + ToText(page));
    // Silently, so that the handler from Created doesn't call Open as well. The call below also
    // works when the tab was on already, where no change would be told.
    tabs[std::size_t(page)]->SetOnSilently(true);
    Open(page);
}

void PayMoneyMono::Open(int page) {
    indexPage = page;
    // Has to come before ShowPacks, which does nothing while this node is switched off.
    m_chargList_game->SetActive(page == Page::Diamonds || page == Page::Coins);
    // A wanted panel is opened again even if it is open, which renews it; another one is closed
    // only if it is switched on.
    auto show = [](const Ref<PaymentMoneyNodeUIBase>& panel, bool isWanted) {
        if (isWanted)
            panel->Open({});
        else if (panel->ThisNode().IsSwitchedOn())
            panel->Close();
    };
    show(m_FreeCoinsList_game, page == Page::Earn);
    show(m_UpgradeVIPList_game, page == Page::Vip);
    DressTabs();
    ShowPacks();
    // Only a change of page goes back to the start. Refresh leaves the offset alone, so a list
    // that comes late doesn't move the packs under the user's finger.
    auto scroll = m_chargList_game->Get<engine::ScrollView>();
    scroll->SetOffset(scroll->Start());
}

// Behind them it is night on the page with VIP time.
void PayMoneyMono::DressTabs() {
    const auto& colours = engine::Theme::Current().colours;
    const bool isNight = indexPage == Page::Vip;
    Title->SetColour(colours[isNight ? "on_night" : "ink"]);
    // The tab that is on is left out: its colour isn't set here.
    for (const auto& tab : tabs)
        if (!tab->IsOn())
            tab->ThisNode().GetBelow<engine::Label>()->SetColour(
                colours[isNight ? "on_night_soft" : "ink_soft"]);
}

void PayMoneyMono::Close() {
    m_FreeCoinsList_game->Close();
    m_UpgradeVIPList_game->Close();
}

// -- Packs ---------------------------------------------------------------------------------------------------------

void PayMoneyMono::Refresh() {
    ShowPacks();
    if (indexPage == Page::Earn)
        m_FreeCoinsList_game->Open({});
}

// Without a list, or on a page without packs, the cells stay as they are; Open calls this again
// when the user comes to a page that has them.
void PayMoneyMono::ShowPacks() {
    const auto& list = *PayMoneyProxy::paymentStruct;
    if (!list || !list->payment_list.IsSet() || !m_chargList_game->IsSwitchedOn())
        return;
    std::size_t shown = 0;
    for (const auto& pack : list->payment_list) {
        if (indexPage == Page::Coins ? !pack->IsCoins() : !pack->IsDiamonds())
            continue;
        // Cells are added when needed and kept. With 3 cells and 5 packs, two copies are made; if
        // the next page has 2 packs, cells 0 and 1 are filled and the loop below hides the other
        // three.
        if (shown == packs_.size())
            packs_.push_back(packs_[0]->ThisNode().Copy(Packs)->Get<PayMoneyItem>());
        packs_[shown++]->SetItemData(pack);
    }
    for (std::size_t i = 0; i < packs_.size(); ++i)
        packs_[i]->ThisNode().SetActive(i < shown);
}

// -- Presents for the first time that somebody pays ------------------------------------------------------------------

static bool HasPaid() {
    // Without an account the user counts as not having paid, so the offer shows.
    auto account = MainAccountData::Instance();
    return account && account->first_pay;
}

void PayMoneyMono::FirstRun() {
    if (!HasPaid())
        OwnFigure::Show(Figure, "pose_hero");
}
// Asked in every frame because PaidMoney only sets first_pay and sends no message about it: the
// offer goes in the next frame.
void PayMoneyMono::PerFrame() { First->SetActive(!HasPaid()); }

void PayMoneyMono::ShowFirstCharge() {
    constexpr int fromPurse = 1;
    SendMessage(GameCustomEvent::FirstChargeHomePage, fromPurse);
}
