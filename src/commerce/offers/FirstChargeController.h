// FirstChargeController: the offer for people who have never paid: one pack with presents. It comes by
// FirstChargeHomePage, with AfterPresents or Unasked for when nobody tapped anything.
#pragma once

#include "commerce/payment/ChargeOrder.h"
#include "ui/mvc/BaseController.h"

class FirstChargeView;
class RewardData;

// The offer, as the server tells it.
class ChargeRaid final : public Record {
    DESCRIBED(ChargeRaid)

    Text charge_id;
    Text charge_name, charge_name_origin; // its price, and the one without the discount
    List<Text> reward_icon;               // of the things
    Shared<RewardData> reward;
};

class FirstChargeController final : public brask::uikit::BaseController {
    DESCRIBED(FirstChargeController)

    enum Source { ByItself, AfterPresents = 3 }; // others: by a tap

    static Ref<FirstChargeController> Instance() { return instance_; }
    static inline PerWorld<bool> isopen; // it was there and was closed

    void Init() override;
    void PayFun();

private:
    void OpenHomePage(const Any& source);
    void OpenView(int source);
    void Show(const Shared<ChargeRaid>& offer, int source);
    void CloseView();
    void OnStore(); // has come up
    void OnPaid(ChargeOrder::Outcome outcome);
    void ChargeFirstRward();

    static inline Ref<FirstChargeController> instance_;
    Ref<FirstChargeView> view;
    Shared<ChargeRaid> chargeRaid; // the last one that showed
    Shared<ChargeRaid> ordered_;   // until what it brings was shown
    int sourceid = 0;
    // An order is under way, and perhaps the page was closed before the store came up.
    enum class Paying { No, Ordering, Left, InStore } paying_ = Paying::No;
};
