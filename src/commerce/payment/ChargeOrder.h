// ChargeOrder: buys a pack, VIP time or an offer for real money: the server takes the order, the phone's own store the
// money, and the server then tells what it has brought.
//
//   ChargeOrder::Send({.chargeId = pack->charge_id}, {this, &FirstChargeController::OnPaid});
#pragma once

#include "commerce/payment/Purse.h"
#include "platform/PlatformRecords.h"

class PaymentOrderInfo;

class ChargeOrder final : public Record {
    DESCRIBED(ChargeOrder)

    // Late: it was paid, and the server will tell of it by itself. Everything but that can be tried again.
    enum class Outcome { Paid, Late, Cancelled, Failed };
    struct Wish {
        std::string chargeId;
        std::string uid = {}, message = {}; // of a friend whom it is for, and what they read
        bool showsReward = false;           // when it has brought something beside the money
        bool mayBeTwo = false; // a second one before the first is confirmed isn't just impatience
    };
    // `opened` runs when the store has come up, or nothing will: until then the user waits. One order at a time is on
    // its way there; a second one is Cancelled at once.
    static void Send(const Wish& wish, const Callback<Outcome>& done,
                     const Callback<>& opened = {});
    // The server has told that something was paid: whoever waits for that needn't any longer.
    static void AskNow();
    static void AskAboutOpen(); // what was paid earlier and never confirmed

private:
    static void AskAgain(const Shared<ChargeOrder>& order, const std::string& orderId);
    static void OnOrdered(const Shared<ChargeOrder>& order, const Json& reply);
    Routine Follow(); // until it is over
    bool IsFollowed() const;
    void OnConfirmed(const Shared<PaymentOrderInfo>& info, bool isPaid);
    void LetGo(); // of the user, who waits for the store
    void End(Outcome outcome);

    Wish wish_;
    Callback<Outcome> done_;
    Callback<> opened_;
    Shared<tolvasdk::OrderInfo> info_;
    Purse::Money had_;          // before it
    bool isFromBefore_ = false; // the store needn't be asked
    // When the server is asked, in Clock::SinceStart(): for the last time, once the store has answered, and before that
    // whenever there may be news.
    double askAt_ = std::numeric_limits<double>::infinity();
    double askAgainAt_ = std::numeric_limits<double>::infinity();
    double pause_ = 5;
};
