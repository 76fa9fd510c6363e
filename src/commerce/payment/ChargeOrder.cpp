#include "commerce/payment/ChargeOrder.h"

#include "commerce/payment/PaidMoney.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/PaymentStruct.h"
#include "core/events/MessageTypes.h"
#include "core/world/CommonCoroutine.h"
#include "net/http/SharedCall.h"

DESCRIBE(ChargeOrder, Record)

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
        Callback<Json>([=](const Json&) {
            *isOrdering_ = false;
            order->opened_();
            order->done_(Outcome::Failed);
        }),
        wish.uid, wish.message);
}

// What the store answers counts also when whoever asked is gone.
void ChargeOrder::OnOrdered(const Shared<ChargeOrder>& order, const Json& reply) {
    *isOrdering_ = false;
    order->opened_();
    order->info_ = engine::FromJson<tolvasdk::OrderInfo>(reply["order_data"]);
    if (!order->info_) {
        Log::Error("an order without its data");
        return order->done_(Outcome::Failed);
    }
    using Answer = Callback<Shared<tolvasdk::PayResult>>;
    PayMoneyProxy::PayFun(order->info_, Answer([=](const auto&) {
                              brask::utils::CommonCoroutine::StartCoroutine(Confirm(order));
                          }),
                          Answer([=](const auto&) { order->done_(Outcome::Cancelled); }),
                          Answer([=](const Shared<tolvasdk::PayResult>& result) {
                              Log::Info(result->message);
                              order->done_(Outcome::Failed);
                          }));
}

void ChargeOrder::AskNow() { ++*told_; }

// The server hears of it from the store. It tells as soon as it knows; otherwise it is asked after a while.
Routine ChargeOrder::Confirm(Shared<ChargeOrder> order) {
    constexpr float patience = 5;
    const int told = *told_;
    const double end = Clock::SinceStart() + patience;
    co_await Until([=] { return *told_ != told || Clock::SinceStart() >= end; });
    SharedCall::Ask(PROTOCOLS::payment_paymentOrderInfo, {{"cpOrderId", order->info_->cpOrderId}},
                    SharedCall::Read("order_info", Callback<Shared<PaymentOrderInfo>>(
                                                       [=](const Shared<PaymentOrderInfo>& info) {
                                                           order->OnConfirmed(info);
                                                       })),
                    Callback<Json>([=](const Json&) { order->done_(Outcome::Late); }));
}

void ChargeOrder::OnConfirmed(const Shared<PaymentOrderInfo>& info) {
    PaidMoney::OnAnswer(info->ajb, info->azs);
    if (wish_.showsReward && info->reward)
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, info->reward, Callback<>());
    done_(Outcome::Paid);
}
