// FreeCoinsNodeUI: the purse's page with ways to coins that cost nothing: those of the table vantor_free_jb_config.
#pragma once

#include "commerce/payment/PaymentMoneyNodeUIBase.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class FreeCoinsItem;

class FreeCoinsNodeUI final : public PaymentMoneyNodeUIBase {
    DESCRIBED(FreeCoinsNodeUI)

    void Open(const Json& data) override;
    void Close() override;

    void Go(const std::string& type); // the way of that row
    void Watch();                     // the large card

private:
    void MakeCells();
    void ShowClip();
    void Rest();
    // An answer counts while that way is the one that was tapped last.
    Callback<Json> IfWanted(const Callback<Json>& take);

    void RateTwo();
    void TurnWheel();
    void TakeVipPresent();
    void EnterFeaturedRoom();

    std::string typepage; // of the way that was tapped last
    std::vector<Ref<FreeCoinsItem>> cells_;
    bool watches_ = false;

    // From the template.
    Ref<Node> Clip, Ways;
    Ref<engine::Label> Left, Pays;
    Ref<engine::Button> WatchIt;
    Ref<PaymentMoneyNodeUIBase> m_gradenodeui, m_playGameNodeUI, m_payMoneyRoundCorona;
};

// One of them.
class FreeCoinsItem final : public Behaviour {
    DESCRIBED(FreeCoinsItem)

    void SetItemData(const Json& row);
    void Tap();

private:
    std::string type;
    Ref<engine::Picture> Cell, Thing;
    Ref<engine::Label> Name, More;
};
