// Purse: the user's coins and diamonds. They change by themselves with every answer of the server that has some in it.
//
//   if (Purse::CanPay(coins, diamonds)) GoodsOrder::Send(...);
#pragma once

#include <optional>

namespace Order {
struct Trace;
}

namespace Purse {
// Or tells the user what is missing, and leads to more of it if they like.
bool CanPay(int coins, int diamonds);
// Whether it is enough, without a word.
bool Has(int coins, int diamonds);
// Whether a refusal says that it isn't, though this purse showed enough. The user has been told.
bool IsTooLittle(const Json& refusal);
struct Money {
    long long coins = 0, diamonds = 0;
    bool operator==(const Money&) const = default;
    Money operator+(const Money& other) const {
        return {coins + other.coins, diamonds + other.diamonds};
    }
    Money operator-(const Money& other) const {
        return {coins - other.coins, diamonds - other.diamonds};
    }
};
// Asks what there is now, and whether the user is VIP, which changes prices. `done` hears whether the server told, which
// it needn't.
void Refresh(const Callback<bool>& done = {});
// For what brings money and is asked for once: passes the refusal on, and asks what there is now. The answer may have got
// lost, or the user has had it on another phone.
Callback<Json> AfterRefusal(const Callback<Json>& refused = {});
// Money that was won or paid for, and no answer has brought. Not every server tells what there is, so it is counted here
// then, unless the purse shows `with` already: what there was with it, if that is known.
void Receive(const Money& more, const std::optional<Money>& with = {});

// What one order has taken, whose answer is lost: all that has left the purse since, and no other answer has told of.
class Loss {
public:
    void Begin(); // it goes out
    // None when nobody can tell.
    void Ask(const Callback<std::optional<Money>>& paid);
    // It was done, and costs that. Not every server tells what there is, so the price leaves the purse here, once.
    void Settle(const Money& cost);

private:
    std::optional<Money> before_;
    std::optional<int> tellings_; // by then; none once it is settled
    bool isLost_ = false;
};
// How an Order looks for what leaves no other trace. `what` may tell more of what was paid.
Order::Trace Took(const std::string& mark, int coins, int diamonds,
                  const std::function<void(const Callback<Json>& found)>& what = {});
// The same for a prize: of what one has already, some comes back at once. `back` is none when nobody tells what was paid, and
// `what` finds something only if that says it all the same.
Order::Trace TookForPrize(
    const std::string& mark, int coins, int diamonds,
    const std::function<void(const std::optional<Money>& back, const Callback<Json>& found)>& what);
// For what is paid and leaves a trace of its own, which is safer: money may come in meanwhile.
Order::Trace Paid(const Order::Trace& trace, const Money& cost);
} // namespace Purse
