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
    for (const auto& paid : OpenCharges::All()) {
        const bool* isFromBefore = followed_->Get(paid.orderId);
        const bool isJustBought = isFromBefore && !*isFromBefore;
        if (paid.chargeId != wish.chargeId || paid.uid != wish.uid ||
            (isJustBought && wish.mayBeTwo))
            continue;
        if (isFromBefore) // followed already: the server is being asked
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
        if (followed_->contains(paid.orderId))
            continue;
        auto order = Create<ChargeOrder>();
        order->isOpened_ = true; // nothing is bought, so the store stays closed
        AskAgain(order, paid.orderId);
    }
}

// What the store answers counts also when whoever asked is gone.
void ChargeOrder::OnOrdered(const Shared<ChargeOrder>& order, const Json& reply) {
    const auto& user = *MainAccountData::Instance()->userBase;
    order->had_ = {user.jb, user.zs};
    order->told_ = *allTold_;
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
                              if (!order->isOver_) // the server may have told of it already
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
    ++*allTold_;
    AskAboutOpen();
}

// The server hears of a payment from the store. It tells the user then, but not of which; otherwise it is asked some
// time after the store's answer. That may be lost, too: what the server doesn't know yet is asked again, less and less
// often.
Routine ChargeOrder::Follow() {
    (*followed_)[info_->cpOrderId] = isFromBefore_;
    while (!isOver_) {
        co_await Until([this] {
            return isOver_ || *allTold_ != told_ ||
                   Clock::SinceStart() >= std::min(askAt_, askAgainAt_);
        });
        if (isOver_)
            break;
        told_ = *allTold_;
        isAsking_ = true;
        const bool isPaid =
            std::isfinite(askAt_); // before the store has answered, the server's word says nothing
        auto confirmed = [=, this](const Shared<PaymentOrderInfo>& info) {
            OnConfirmed(info, isPaid);
        };
        auto refused = [this, isLast = Clock::SinceStart() >= askAt_](const Json&) {
            isAsking_ = false;
            if (isLast)
                End(Outcome::Late);
        };
        SharedCall::Ask(
            PROTOCOLS::payment_paymentOrderInfo, {{"cpOrderId", info_->cpOrderId}},
            SharedCall::Read("order_info", Callback<Shared<PaymentOrderInfo>>(this, confirmed)),
            {this, refused}, Asking::Quiet);
        co_await Until([this] { return !isAsking_; });
        askAgainAt_ = Clock::SinceStart() + pause_;
        pause_ = std::min(2 * pause_, 60.);
    }
}

// Some servers answer before it is paid, with nothing in it: that isn't the confirmation.
void ChargeOrder::OnConfirmed(const Shared<PaymentOrderInfo>& info, bool isPaid) {
    isAsking_ = false;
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
    if (!std::exchange(isOpened_, true)) {
        *isOrdering_ = false;
        opened_();
    }
}

void ChargeOrder::End(Outcome outcome) {
    LetGo();
    if (std::exchange(isOver_, true))
        return;
    if (info_)
        followed_->erase(info_->cpOrderId);
    done_(outcome);
}
