/*
 * Fetches the offer for a first payment, shows it and follows the payment up to the presents.
 * OpenHomePage decides whether it is due, OpenView asks the server, and Show checks once more and
 * opens the page. PayFun sends the order, and OnStore and OnPaid report on it; paying_ keeps track
 * of it even when the page closes in between. ordered_ holds the pack that was ordered, so another
 * offer shown meanwhile can't change which presents appear.
 */
#include "commerce/offers/FirstChargeController.h"

#include "commerce/dialog/WhenElsewhere.h"
#include "commerce/offers/FirstChargeView.h"
#include "commerce/offers/SignInController.h"
#include "commerce/offers/Unasked.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RewardData.h"
#include "room/RoomDoors.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ChargeRaid, Record,
         FIELDS(charge_id, charge_name, charge_name_origin, reward_icon, reward))
DESCRIBE(FirstChargeController, brask::uikit::BaseController)

using brask::uikit::UIManager;

static void OfferTaEvent(const char* what) {
    PalluPlatformSDK::GetInstance()->TaEvent("FirstCharge", Json::Object({{"openCharge", what}}));
}

void FirstChargeController::Init() {
    BaseController::Init();
    instance_ = this;
    BindMsg(GameCustomEvent::FirstChargeClose, {this, &FirstChargeController::CloseView});
    BindMsg(GameCustomEvent::FirstChargeHomePage, {this, &FirstChargeController::OpenHomePage});
    BindMsg(GameCustomEvent::HotLimit, {this, [] { Unasked::OnHotLimit(); }});
    Watcher::On(MessageTypes::Charge_First_Rward, {this, &FirstChargeController::ChargeFirstRward});
    Unasked::GoWithHub({this, &FirstChargeController::CloseView});
    WhenElsewhere(this, {this, &FirstChargeController::CloseView});
}

// -- Opening ---------------------------------------------------------------------------------------------------------

// The offer comes by itself only after the present of the day.
void FirstChargeController::OpenHomePage(const Any& from) {
    const int source = from.As<int>();
    // Source 0 has to wait for today's present. Source 3 comes right after it and skips that test,
    // but goes on as ByItself, so the limits of Unasked still hold for it. A tap, say source 1,
    // passes both.
    bool isTurn = source != ByItself || SignInController::IsTodaySign();
    if (isTurn && !MainAccountData::Instance()->first_pay)
        OpenView(source == AfterPresents ? ByItself : source);
}

void FirstChargeController::OpenView(int source) {
    // Asked before the request, to spare it, and again in Show, because another page may have come
    // up while the server was answering.
    if (source == ByItself && !Unasked::MayShow(EnumUIView::FirstChargeView))
        return;
    auto show = [=, this](const Shared<ChargeRaid>& offer) { Show(offer, source); };
    auto fail = [=](const Json&) {
        // Nobody waits for an offer that comes by itself, so its failure stays silent.
        if (source != ByItself)
            Toast("优惠暂时看不到，请稍后再试");
    };
    SharedCall::Ask(
        PROTOCOLS::paymentFirst, {},
        SharedCall::Read("", RoomDoors::IfStill(Callback<Shared<ChargeRaid>>(this, show))),
        {this, fail}, SharedCall::BusyIf(source != ByItself));
}

void FirstChargeController::Show(const Shared<ChargeRaid>& offer, int source) {
    // The page reads the reward without testing it, so an offer that has none must stop here. The
    // user may also have paid since the request went out.
    if (!offer->reward || MainAccountData::Instance()->first_pay)
        return;
    if (source == ByItself) {
        if (!Unasked::MayShow(EnumUIView::FirstChargeView))
            return;
        Unasked::Came(EnumUIView::FirstChargeView);
    }
    chargeRaid = offer;
    sourceid = source;
    UIManager::Open(view, EnumUIView::FirstChargeView);
    view->firstChange->SetObjectCount(*offer);
    // An order that was left before the store came up is still running, so a page opened again
    // starts with a busy button.
    view->firstChange->SetPaying(paying_ != Paying::No);
    PalluPlatformSDK::GetInstance()->TaEvent("firstCharge_open",
                                             Json::Object({{"source", ToText(source)}}));
    OfferTaEvent("打开首充");
}

void FirstChargeController::CloseView() {
    // From InStore a new order is allowed at once. From Ordering the state becomes Left, which
    // still keeps PayFun from sending a second order until OnStore or OnPaid reports.
    if (paying_ == Paying::InStore) // which may never answer
        paying_ = Paying::No;
    else if (paying_ == Paying::Ordering)
        paying_ = Paying::Left;
    if (!view) // all pages may have closed at once
        return;
    UIManager::Close(view);
    *isopen = true;
    OfferTaEvent("关闭首充");
}

// -- Paying ----------------------------------------------------------------------------------------------------------

// Another finger may have closed the page in this frame.
void FirstChargeController::PayFun() {
    if (!view || MainAccountData::Instance()->first_pay || paying_ != Paying::No)
        return;
    // Set before the order goes out, so that its callbacks find the state they build on.
    paying_ = Paying::Ordering;
    ordered_ = chargeRaid;
    view->firstChange->SetPaying(true);
    PalluPlatformSDK::GetInstance()->TaEvent("firstCharge_click",
                                             Json::Object({{"source", sourceid}}));
    OfferTaEvent("拉起支付");
    ChargeOrder::Send({.chargeId = chargeRaid->charge_id}, {this, &FirstChargeController::OnPaid},
                      {this, &FirstChargeController::OnStore});
}

void FirstChargeController::OnStore() {
    // Order, close, open again: the state is Left when the store comes up, becomes No, and the new
    // page gets its button back. If the page was never closed, it becomes InStore and the button
    // stays busy.
    const bool wasLeft = paying_ == Paying::Left;
    paying_ = wasLeft ? Paying::No : Paying::InStore;
    if (wasLeft && view) // the page is open again
        view->firstChange->SetPaying(false);
}

void FirstChargeController::OnPaid(ChargeOrder::Outcome outcome) {
    using enum ChargeOrder::Outcome;
    paying_ = Paying::No;
    // Late means paid, with the presents still to come: ordered_ is kept, so Charge_First_Rward
    // can show them later. With Paid they show right away.
    if (outcome == Paid || outcome == Late) {
        MainAccountData::Instance()->first_pay = true;
        OfferTaEvent("支付成功");
        PalluPlatformSDK::GetInstance()->TaEvent("firstCharge_sure");
        CloseView();
        return outcome == Paid ? ChargeFirstRward() : Toast("已付款，礼物马上就到");
    }
    // Without a payment the pack is dropped, so a later message can't show its presents. An
    // outcome other than Failed ends without a word.
    ordered_ = nullptr;
    if (view)
        view->firstChange->SetPaying(false);
    if (outcome == Failed) {
        OfferTaEvent("支付失败");
        Toast("支付失败");
    }
}

// The server tells of the payment by itself, and when it is asked: whichever comes first.
void FirstChargeController::ChargeFirstRward() {
    // Comes before CloseView, which would turn Ordering into Left and so block the next order.
    paying_ = Paying::No;
    CloseView();
    // Taking the pack out leaves null behind, so the second of the two calls shows nothing.
    if (auto offer = std::exchange(ordered_, nullptr))
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, offer->reward, Callback<>());
}
