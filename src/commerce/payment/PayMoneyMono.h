// PayMoneyMono: the purse's tabs and what they show: packs of coins or of diamonds, ways to earn some, and VIP time.
#pragma once

#include "commerce/payment/PaymentStruct.h"

namespace engine {
class Label;
class ScrollView;
class Toggle;
} // namespace engine
class AvatarStage;
class PaymentMoneyNodeUIBase;
class PayMoneyItem;

class PayMoneyMono final : public Behaviour {
    DESCRIBED(PayMoneyMono)

    void ShowPage(int page); // one of PayMoneyController::Page, as if its tab was tapped
    void Refresh();          // there is another list
    void Close();            // whatever is open in its pages ends

    void Return();
    void ShowFirstCharge();

protected:
    void Created() override;
    void FirstRun() override;
    void PerFrame() override;

private:
    void Open(int page);
    void DressTabs();
    void ShowPacks();

    int indexPage = -1;
    std::vector<Ref<PayMoneyItem>> packs_;

    // From the template. The tabs are in the order of the pages.
    std::vector<Ref<engine::Toggle>> tabs;
    Ref<Node> m_chargList_game, First, Packs;
    Ref<PaymentMoneyNodeUIBase> m_FreeCoinsList_game, m_UpgradeVIPList_game;
    Ref<engine::Label> Title;
    Ref<AvatarStage> Figure;
};
