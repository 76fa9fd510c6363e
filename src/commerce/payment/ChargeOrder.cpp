#include "commerce/payment/ChargeOrder.h"

#include "commerce/payment/OpenCharges.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/PaymentStruct.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/world/CommonCoroutine.h"
#include "engine/scene/Tween.h"
#include "net/http/SharedCall.h"
#include "room/RoomDoors.h"

DESCRIBE(ChargeOrder, Record)

using brask::utils::CommonCoroutine;

static PerWorld<Shared<ChargeOrder>> ordering;                   // on its way to the store
static PerWorld<Map<std::string, Shared<ChargeOrder>>> followed; // the server is asked about them

bool ChargeOrder::IsFollowed() const { return followed->contains(info_->cpOrderId); }

void ChargeOrder::Send(const Wish& wish, const Callback<Outcome>& done, const Callback<>& opened) {
    if (wish.chargeId.empty() || *ordering) {
        opened();
        return done(Outcome::Cancelled);
    }
    auto order = *ordering = Create<ChargeOrder>();
    order->wish_ = wish;
    order->done_ = done;
    order->opened_ = opened;
    for (const auto& paid : OpenCharges::All()) {
        const Shared<ChargeOrder>* before = followed->Get(paid.orderId);
        const bool isJustBought = before && !(*before)->isFromBefore_;
        if (paid.chargeId != wish.chargeId || paid.uid != wish.uid ||
            (isJustBought && wish.mayBeTwo))
            continue;
        if (before) // the server is being asked
            return order->End(Outcome::Late);
        AskAgain(order, paid.orderId);
        return order->LetGo();
    }
    auto ordered = [=, isStill = RoomDoors::Still()](const Json& reply) {
        if (isStill())
            OnOrdered(order, reply);
        else // the user is in a game by now
            order->End(Outcome::Cancelled);
    };
    PayMoneyProxy::PaymoneyChargIDOrder(
        wish.chargeId, 1, Callback<Json>(ordered),
        Callback<Json>([=](const Json&) { order->End(Outcome::Failed); }), wish.uid, wish.message);
}

// Follows a payment from before, of which nobody has heard what it brought.
void ChargeOrder::AskAgain(const Shared<ChargeOrder>& order, const std::string& orderId) {
    order->info_ = Create<tolvasdk::OrderInfo>();
    order->info_->cpOrderId = orderId;
    order->isFromBefore_ = true;
    order->askAt_ = 0;
    CommonCoroutine::StartCoroutine(order->Follow());
}
void ChargeOrder::AskAboutOpen() {
    for (const auto& paid : OpenCharges::All()) {
        if (!followed->contains(paid.orderId))
            AskAgain(Create<ChargeOrder>(), paid.orderId);
    }
}

// What the store answers counts also when whoever asked is gone.
void ChargeOrder::OnOrdered(const Shared<ChargeOrder>& order, const Json& reply) {
    const auto& user = *MainAccountData::Instance()->userBase;
    order->had_ = {user.jb, user.zs};
    order->info_ = engine::FromJson<tolvasdk::OrderInfo>(reply["order_data"]);
    if (!order->info_) {
        Log::Error("an order without its data");
        return order->End(Outcome::Failed);
    }
    using Answer = Callback<Shared<tolvasdk::PayResult>>;
    constexpr double patience = 5;
    constexpr float untilStoreIsUp = 0.7f; // a second tap would reach the page behind it
    engine::CallLater(WebManager::GetInstance(), untilStoreIsUp, [order] { order->LetGo(); });
    CommonCoroutine::StartCoroutine(order->Follow());
    PayMoneyProxy::PayFun(order->info_, Answer([=](const auto&) {
                              order->askAt_ = Clock::SinceStart() + patience;
                              if (order->IsFollowed()) // the server may have told of it already
                                  OpenCharges::Add({order->wish_.chargeId, order->wish_.uid,
                                                    order->info_->cpOrderId});
                          }),
                          Answer([=](const auto&) { order->End(Outcome::Cancelled); }),
                          Answer([=](const Shared<tolvasdk::PayResult>& result) {
                              Log::Info(result->message);
                              order->End(Outcome::Failed);
                          }));
}

void ChargeOrder::AskNow() {
    for (const auto& [id, order] : *followed)
        order->askAgainAt_ = 0;
    AskAboutOpen();
}

// The server hears of a payment from the store. It tells the user then, but not of which; otherwise it is asked some
// time after the store's answer. That may be lost, too: what the server doesn't know yet is asked again, less and less
// often.
Routine ChargeOrder::Follow() {
    (*followed)[info_->cpOrderId] = Shared<ChargeOrder>(this);
    while (IsFollowed()) {
        const double now = Clock::SinceStart();
        if (now < std::min(askAt_, askAgainAt_)) {
            co_await NextFrame();
            continue;
        }
        askAgainAt_ = now + pause_;
        pause_ = std::min(2 * pause_, 60.);
        // Before the store has answered, the server's word says nothing.
        const bool isPaid = std::isfinite(askAt_);
        const auto isAnswered = std::make_shared<bool>();
        auto confirmed = [=, this](const Shared<PaymentOrderInfo>& info) {
            *isAnswered = true;
            OnConfirmed(info, isPaid);
        };
        auto refused = [=, this, isLast = now >= askAt_](const Json&) {
            *isAnswered = true;
            if (isLast)
                End(Outcome::Late);
        };
        SharedCall::Ask(
            PROTOCOLS::payment_paymentOrderInfo, {{"cpOrderId", info_->cpOrderId}},
            SharedCall::Read("order_info", Callback<Shared<PaymentOrderInfo>>(this, confirmed)),
            {this, refused}, Asking::Quiet);
        co_await Until([=] { return *isAnswered; });
    }
}

// Some servers answer before it is paid, with nothing in it: that isn't the confirmation.
void ChargeOrder::OnConfirmed(const Shared<PaymentOrderInfo>& info, bool isPaid) {
    if (!isPaid && info->ajb <= 0 && info->azs <= 0 && !info->reward)
        return;
    OpenCharges::Remove(info_->cpOrderId);
    MainAccountData::Instance()->first_pay = true;
    if (isFromBefore_)
        Purse::Refresh(); // the last login may have counted it already
    else                  // the server's message may have
        Purse::Receive({info->ajb, info->azs},
                       Purse::Money{had_.coins + info->ajb, had_.diamonds + info->azs});
    if (wish_.showsReward && info->reward)
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, info->reward, Callback<>());
    End(Outcome::Paid);
}

void ChargeOrder::LetGo() {
    if (ordering->Get() != this)
        return;
    *ordering = nullptr;
    opened_();
}

void ChargeOrder::End(Outcome outcome) {
    LetGo();
    if (!info_ || followed->erase(info_->cpOrderId) > 0) // else it is over already
        done_(outcome);
}
