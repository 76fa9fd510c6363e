/*
 * Takes a purchase from the request to the reply: the goods of a question are fetched, shown in
 * the view with their prices, and ordered once the user agrees. question_ holds the current
 * question, and replies compare it with the one they were asked for, so that a late reply can't
 * close or redraw its successor. While the view is busy with an order, new prices and a second yes
 * are ignored.
 */
#include "commerce/dialog/CommonBuyController.h"

#include "commerce/dialog/CommonBuyView.h"
#include "commerce/dialog/WhenElsewhere.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonBuyController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void CommonBuyController::Init() {
    BaseController::Init();
    // Set before the messages are heard, since AskAbout reaches the controller through it.
    instance = this;
    Watcher::On(MessageTypes::Open_CommonBuy, {this, &CommonBuyController::Open});
    Watcher::On(MessageTypes::Open_CommonBuy_Shop, {this, &CommonBuyController::Open_Shop});
    Watcher::On(MessageTypes::Close_CommonBuy, {this, &CommonBuyController::Close});
    for (const auto& changed : {ShopModel::PricesChanged, ShopModel::OwnsMore})
        Watcher::On(changed, {this, &CommonBuyController::LookAgain});
    WhenElsewhere(this, {this, &CommonBuyController::Leave});
}

// -- The question --------------------------------------------------------------------------------------------------

static void AskAbout(const Any& goods, const Callback<>& confirmAction,
                     const Callback<Json>& errorAction, bool isWorn) {
    auto question = BuyQuestion::About(goods);
    if (!question)
        return;
    question->isWorn = isWorn;
    question->bought = [confirmAction](const auto&) { confirmAction(); };
    question->refused = errorAction;
    CommonBuyController::GetInstance()->Ask(question);
}
void CommonBuyController::Open(const Any& goods, const Callback<>& confirmAction,
                               const Callback<Json>& errorAction) {
    AskAbout(goods, confirmAction, errorAction, false);
}
void CommonBuyController::Open_Shop(const Any& goods, const Callback<>& confirmAction,
                                    const Callback<Json>& errorAction) {
    AskAbout(goods, confirmAction, errorAction, true);
}

void CommonBuyController::Ask(const Shared<BuyQuestion>& question) {
    Close(); // a yes to the old question must not buy the new goods
    question_ = question;
    auto refused = [=, this](const Json& refusal) {
        // The refusal is told even if another question has taken over; only leaving depends on
        // this one still being asked.
        SharedCall::SayRefused(refusal);
        if (question_ == question)
            Leave();
    };
    ShopProxy::ShopGoodsCart(question->lines,
                             {this, [=, this](const auto& goods) { OnGoods(question, goods); }},
                             {this, refused});
}

// Prices have changed, or something was bought elsewhere: asks for the goods anew.
void CommonBuyController::LookAgain() {
    if (!mView)
        return;
    // The question is captured now, because question_ may be another one when the reply comes;
    // OnGoods then drops it.
    auto came = [this, question = question_](const auto& goods) { OnGoods(question, goods); };
    ShopProxy::ShopGoodsCart(question_->lines, {this, came}, {}, Asking::Quiet);
}

void CommonBuyController::OnGoods(const Shared<BuyQuestion>& question,
                                  const List<Shared<GoodBase>>& goods) {
    if (question_ != question || (mView && mView->IsBusy())) // another one, or they have said yes
        return;
    if (!question->Take(goods)) {
        // Set before Leave, so that whoever hears `left` can already read it.
        question->isOutdated = true;
        return Leave();
    }
    if (question->goods.empty()) { // there is nothing to pay
        // Free goods asked for on their own are ordered without a dialog. If one is open, it only
        // goes on to Buy when no line is left, and there that counts as bought at once.
        if (!mView || question->lines.empty())
            return Buy();
        question->isOutdated = true; // the user has said yes to nothing yet
        return Leave();
    }
    if (mView)
        return mView->OnShowData(Any(question));
    // Opened only now, so that no dialog without prices shows while the goods are on their way.
    UIManager::Open(mView, EnumUIView::CommonBuyView);
    mView->Show(Any(question));
}

// -- The answer ----------------------------------------------------------------------------------------------------

// What was paid for is told wherever the answer comes: the question may be gone by then, or be another one.
void CommonBuyController::Buy() {
    auto question = question_;
    if (!question || !question->isPriced || (mView && mView->IsBusy()))
        return;
    // Closes before it reports: a `bought` handler may ask the next question, which a later Close
    // would take away.
    auto end = [=, this] {
        if (question_ == question)
            Close();
        question->bought(question->lines);
    };
    if (question->lines.empty()) // the user owns all of it by now
        return end();
    // Checked before the view turns busy, so that a user who can't pay keeps a question they can
    // still answer or leave.
    if (!Purse::CanPay(question->coins, question->diamonds))
        return;
    if (mView)
        mView->SetBusy(true);
    auto refused = [=, this](const Json& reply) {
        // Busy has to end before LookAgain below, for OnGoods drops new prices as long as the view
        // is busy.
        if (question_ == question && mView)
            mView->SetBusy(false);
        GoodsOrder::SayRefused(reply);
        question->isOutdated = true;
        question->refused(reply);
        LookAgain();
    };
    GoodsOrder::Send(question->lines, {this, [=](const auto&) { end(); }}, {this, refused});
}

void CommonBuyController::Leave() {
    auto question = question_;
    // Read before Close lets go of the view. Whoever asked hears no `left` during an order, since
    // its reply still calls `bought` or `refused`.
    const bool isBuying = mView && mView->IsBusy(); // the purchase goes on
    Close();
    if (question && !isBuying)
        question->left();
}

void CommonBuyController::Withdraw(const Shared<BuyQuestion>& question) {
    // The first test matters when nothing is asked: a null question would equal the empty
    // question_. `left` isn't called, since the one who would hear it is the one withdrawing.
    if (question && question_ == question)
        Close();
}

// Tells nobody; Leave adds the call of `left` itself.
void CommonBuyController::Close() {
    question_ = nullptr;
    UIManager::Close(mView);
}
