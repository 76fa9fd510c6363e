// PayMoneyView: the purse's page; PayMoneyMono gives it life.
#pragma once

#include "ui/mvc/BaseView.h"

class PayMoneyMono;

class PayMoneyView : public brask::uikit::BaseView {
    DESCRIBED(PayMoneyView)
    PayMoneyView()
        : BaseView({.mPrefabPath = "PayMoney/PayMoney", .mRootNodeLayer = UILayer::System}) {}

    Ref<PayMoneyMono> payMoneyMono;

    void OnCreate() override;
};

// The same on a screen that lies on its side.
class PayMoneyViewLandscape final : public PayMoneyView {
    DESCRIBED(PayMoneyViewLandscape)
};
