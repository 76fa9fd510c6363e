// ShopCartView: the page with the cart, upright over whatever shows. ShopController::OpenShopCart opens it; UIShopCart is
// what stands there.
#pragma once

#include "commerce/dialog/Upright.h"
#include "ui/mvc/BaseView.h"

class BuyQuestion;

class ShopCartView final : public brask::uikit::BaseView {
    DESCRIBED(ShopCartView)
    ShopCartView()
        : BaseView({.mPrefabPath = "Shop/UIShopCart", .mRootNodeLayer = UILayer::Popup}) {}

    // Each runs once at most.
    struct Openers {
        Callback<> closed, notBought, bought;
    };
    static void Open(const Openers& openers);

    static void Leave(); // without a word, if it is open: the user is somewhere else

    void OnCreate() override;
    void OnDestroy() override;
    void GoBack();
    void Buy(); // what is ticked, once the user has confirmed it

private:
    void GoShopping();
    void OnLeft(); // the question

    static inline Ref<ShopCartView> open_;
    static inline PerWorld<Upright> upright_;
    Openers openers_;
    Shared<BuyQuestion> asked_;
};
