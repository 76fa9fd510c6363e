/*
 * Opens the page with the cart and carries a purchase from the ticked lines to the buying dialog
 * and back to whoever opened the page. Buy makes the question asked_, hangs its two callbacks on
 * it and hands it to CommonBuyController. The answer then runs `bought` or OnLeft, which may load
 * the cart anew and report to openers_.
 */
#include "commerce/cart/ShopCartView.h"

#include "commerce/cart/UIShopCart.h"
#include "commerce/dialog/CommonBuyController.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/ShopController.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ShopCartView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void ShopController::OpenShopCart(const Callback<>& closeCb, const Callback<>& buyedNoJump,
                                  const Callback<>& buyedJump) {
    ShopCartView::Open({closeCb, buyedNoJump, buyedJump});
}

// -- Its life ------------------------------------------------------------------------------------------------------

void ShopCartView::Open(const Openers& openers) {
    // openers_ can be set only after UIManager::Open, which fills open_.
    upright_->Begin([openers] {
        UIManager::Open(open_, EnumUIView::ShopCartView);
        open_->openers_ = openers;
    });
}

void ShopCartView::OnCreate() {
    BaseView::OnCreate();
    auto onTap = [this](const char* button, void (ShopCartView::*action)()) {
        mFrameObj->Find(button)->Get<engine::Button>()->clicked.Add({this, action});
    };
    onTap("Top/Back", &ShopCartView::GoBack);
    onTap("Foot/Buy", &ShopCartView::Buy);
    onTap("Sheet/Nothing/Action", &ShopCartView::GoShopping);
    mFrameObj->Get<UIShopCart>()->Refresh();
}

void ShopCartView::OnDestroy() {
    BaseView::OnDestroy();
    if (auto dialog = CommonBuyController::GetInstance())
        dialog->Withdraw(asked_);
}

void ShopCartView::GoBack() {
    // Copied out first, since closing may destroy the page and openers_ with it. upright_ is
    // static and outlasts the page.
    auto closed = openers_.closed;
    UIManager::Inst()->CloseView(this);
    upright_->End(closed);
}
void ShopCartView::GoShopping() {
    GoBack();
    SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
}
void ShopCartView::Leave() {
    upright_->Forget(); // also when something else has closed the page
    UIManager::Close(open_);
}

// -- Buying --------------------------------------------------------------------------------------------------------

void ShopCartView::Buy() {
    auto cart = mFrameObj->Get<UIShopCart>();
    asked_ = BuyQuestion::About(cart->Ticked());
    if (!asked_ || !Purse::CanPay(cart->Coins(), cart->Diamonds()))
        return;
    // It counts as bought wherever the answer comes: this page may be closed by then.
    Ref<ShopCartView> self = this;
    // The closure has its own copy of `bought`, which runs even when the page is gone. Emptying
    // the member keeps a second purchase on the same page from running it again, as Buy then
    // copies an empty callback.
    asked_->bought = [self, bought = openers_.bought](const BuyQuestion::Lines& lines) {
        if (self) {
            self->openers_.bought = {};
            if (self->asked_->isOutdated)
                self->mFrameObj->Get<UIShopCart>()->Load();
        }
        // Without lines there are no goods to show, yet the opener still hears `bought`.
        if (!lines.empty())
            Watcher::Dispatch(MessageTypes::Open_CommonGet_Shop, Any(lines), Callback<>());
        bought();
    };
    asked_->left = {this, &ShopCartView::OnLeft};
    CommonBuyController::GetInstance()->Ask(asked_);
}

// Asks anew if goods were sold out or bought elsewhere, or have other prices, since the cart came.
void ShopCartView::OnLeft() {
    auto cart = mFrameObj->Get<UIShopCart>();
    // Sums are compared only if the question has prices: 300 coins there against 250 in the cart
    // make it load anew.
    const bool costsOther = asked_->isPriced && (asked_->coins != cart->Coins() ||
                                                 asked_->diamonds != cart->Diamonds());
    if (asked_->isOutdated || costsOther)
        cart->Load();
    // Emptied before the call, so leaving a second question doesn't run it again.
    std::exchange(openers_.notBought, {})();
}
