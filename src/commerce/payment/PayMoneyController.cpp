/*
 * Listens for the messages that open, close or leave the purse. Opening takes two steps: Open has
 * PayMoneyProxy fetch the list of packs, and Show brings up the view once there is a list, so that
 * the page can draw its packs at once. Close takes the view down; Leave does so too, and also
 * gives up an opening that still waits for its list. The static methods have no object of their
 * own and reach the view through instance_, which Init sets.
 */
#include "commerce/payment/PayMoneyController.h"

#include "commerce/payment/ChargeOrder.h"
#include "commerce/payment/PayMoneyMono.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/PayMoneyView.h"
#include "commerce/payment/Purse.h"
#include "core/events/MessageTypes.h"
#include "net/http/WebManager.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PayMoneyController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PayMoneyController::Init() {
    BaseController::Init();
    instance_ = this;
    BindMsg(GameCustomEvent::PayMoneyView, {this, [this] { Open(Diamonds); }});
    BindMsg(GameCustomEvent::PayMoneyViewPage,
            {this, [this](const Any& page) { Open(page.As<int>()); }});
    BindMsg(GameCustomEvent::PayMoneyViewPage3,
            {this, [this](const Any& page) {
                 upright_.Begin({this, [=, this] { Open(page.As<int>()); }});
             }});
    BindMsg(GameCustomEvent::PayMoneyViewClose, {this, &PayMoneyController::Close});
    BindMsg(GameCustomEvent::Home_XiaoXi_TiShi, {this, &PayMoneyController::OnLetter});
    Watcher::On(MessageTypes::paymentOrderInfoSure, &ChargeOrder::AskNow);
    Watcher::On(MessageTypes::SceneQuit, {this, &PayMoneyController::Leave});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &PayMoneyController::Leave});
}

// -- The page ------------------------------------------------------------------------------------------------------

void PayMoneyController::Open(int page) {
    // Each opening replaces the one before: after two quick requests for different pages, only the
    // later answer is still wanted.
    asked_.Next();
    auto show = [=, this](bool isThere) {
        if (isThere)
            return Show(page);
        Toast("请求错误");
        // When the purse is open already, a failed list leaves it as it is, and the screen with
        // it. Otherwise no page will come that needs the turned screen, so that ends here.
        if (!payMoneyView)
            upright_.End();
    };
    PayMoneyProxy::GetPaymentList(asked_.IfWanted(show), Asking::Busy);
}

void PayMoneyController::Show(int page) {
    UIManager::Open(payMoneyView, *LandScapeChange::isLandscape ? EnumUIView::PayMoneyViewLandscape
                                                                : EnumUIView::PayMoneyView);
    payMoneyView->payMoneyMono->ShowPage(page);
    ChargeOrder::AskAboutOpen();
    Purse::Refresh(); // another phone of the user may have changed it
    constexpr int byItself = 0;
    if (page == Earn)
        SendMessage(GameCustomEvent::Open_CommentView, byItself);
}

void PayMoneyController::Close() {
    if (!payMoneyView)
        return;
    // The panels must end while the view is still there, so UIManager::Close comes last.
    payMoneyView->payMoneyMono->Close();
    upright_.End();
    SendMessage(GameCustomEvent::PayUICloseEvent);
    UIManager::Close(payMoneyView);
}

void PayMoneyController::Leave() {
    // Close returns early when there is no view. A list still on its way and a turned screen
    // therefore have to be dealt with before it is called.
    asked_.Next();
    upright_.Forget();
    Close();
}

// Only a letter tells of VIP time that a friend gives. With it, prices change wherever they show.
void PayMoneyController::OnLetter() { payMoneyView ? RefreshList() : Purse::Refresh(); }

void PayMoneyController::RefreshList() {
    // The purse may have closed since the question, so the view is looked up when the answer
    // comes. If the list fails, the old packs stay.
    auto refresh = [](bool isThere) {
        if (isThere && instance_ && instance_->payMoneyView)
            instance_->payMoneyView->payMoneyMono->Refresh();
    };
    // Often by a message, in the middle of a game.
    PayMoneyProxy::GetPaymentList(refresh, Asking::Quiet);
}

// -- What leads there ----------------------------------------------------------------------------------------------

void PayMoneyController::OpenPayDialog() {
    // The money may have been spent on another phone, or won there: the purse asks once what there is.
    static PerWorld<bool> isLooking;
    // The exchange returns the old value: the first call gets false and asks, later ones get true
    // and skip the question until the answer resets it.
    if (!std::exchange(*isLooking, true))
        Purse::Refresh([](bool) { *isLooking = false; });
    auto view = instance_ ? instance_->payMoneyView : nullptr;
    if (!view || !view->IsShow())
        Toast("货币不足");
}

void PayMoneyController::OfferVip(const std::string& why) {
    auto answer = [](bool yes) {
        // Vip is 3 in the enum. The number travels in the message to Init's binding, which calls
        // Open(3); a no changes nothing.
        if (yes)
            ::SendMessage(GameCustomEvent::PayMoneyViewPage, int(Vip));
    };
    HintBillboard::Show("提示", why, Callback<bool>(answer));
}
