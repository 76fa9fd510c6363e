#include "commerce/payment/ChargeOrder.h"

#include "commerce/payment/PaidMoney.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/PaymentStruct.h"
#include "core/events/MessageTypes.h"
#include "core/world/CommonCoroutine.h"
#include "engine/scene/Tween.h"
#include "net/http/SharedCall.h"

DESCRIBE(ChargeOrder, Record)

using brask::utils::CommonCoroutine;

void ChargeOrder::Send(const Wish& wish, const Callback<Outcome>& done, const Callback<>& opened) {
    if (wish.chargeId.empty() || *isOrdering_) {
        opened();
        return done(Outcome::Cancelled);
    }
    *isOrdering_ = true;
    auto order = Create<ChargeOrder>();
    order->wish_ = wish;
    order->done_ = done;
    order->opened_ = opened;
    PayMoneyProxy::PaymoneyChargIDOrder(
        wish.chargeId, 1, Callback<Json>([=](const Json& reply) { OnOrdered(order, reply); }),
        Callback<Json>([=](const Json&) { order->End(Outcome::Failed); }), wish.uid, wish.message);
}

// What the store answers counts also when whoever asked is gone.
void ChargeOrder::OnOrdered(const Shared<ChargeOrder>& order, const Json& reply) {
    order->told_ = *allTold_;
    order->ordered_ = Clock::SinceStart();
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
    PayMoneyProxy::PayFun(
        order->info_, Answer([=](const auto&) { order->askAt_ = Clock::SinceStart() + patience; }),
        Answer([=](const auto&) { order->End(Outcome::Cancelled); }),
        Answer([=](const Shared<tolvasdk::PayResult>& result) {
            Log::Info(result->message);
            order->End(Outcome::Failed);
        }));
}

void ChargeOrder::AskNow() { ++*allTold_; }

// The server hears of a payment from the store. It tells the user then, but not of which; otherwise it is asked some
// time after the store's answer. That may be lost, too.
Routine ChargeOrder::Follow() {
    while (!isOver_) {
        co_await Until(
            [this] { return isOver_ || *allTold_ != told_ || Clock::SinceStart() >= askAt_; });
        if (isOver_)
            break;
        told_ = *allTold_;
        isAsking_ = true;
        auto refused = [this, isLast = Clock::SinceStart() >= askAt_](const Json&) {
            isAsking_ = false;
            if (isLast)
                End(Outcome::Late);
        };
        SharedCall::Ask(PROTOCOLS::payment_paymentOrderInfo, {{"cpOrderId", info_->cpOrderId}},
                        SharedCall::Read("order_info", Callback<Shared<PaymentOrderInfo>>(
                                                           this, &ChargeOrder::OnConfirmed)),
                        {this, refused}, Asking::Quiet);
        co_await Until([this] { return !isAsking_; });
    }
}

void ChargeOrder::OnConfirmed(const Shared<PaymentOrderInfo>& info) {
    isAsking_ = false;
    PaidMoney::OnAnswer(info->ajb, info->azs, ordered_);
    if (wish_.showsReward && info->reward)
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, info->reward, Callback<>());
    End(Outcome::Paid);
}

void ChargeOrder::LetGo() {
    if (!std::exchange(isOpened_, true)) {
        *isOrdering_ = false;
        opened_();
    }
}

void ChargeOrder::End(Outcome outcome) {
    LetGo();
    if (!std::exchange(isOver_, true))
        done_(outcome);
}
