// Purse: the user's coins and diamonds. They change by themselves with every answer of the server that has some in it.
//
//   if (Purse::CanPay(coins, diamonds)) GoodsOrder::Send(...);
#pragma once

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
// After a lost answer: asks what there is now. `done` hears whether the server told.
void Refresh(const Callback<bool>& done = {});
// All that has left it, and no answer has told of: after a lost one, whether it was a yes.
struct Money {
    long long coins = 0, diamonds = 0;
    bool operator==(const Money&) const = default;
    Money operator-(const Money& other) const {
        return {coins - other.coins, diamonds - other.diamonds};
    }
};
Money Missed();
// How an Order looks for what leaves no other trace. `what` may tell more of what was paid.
Order::Trace Took(const std::string& mark, int coins, int diamonds,
                  const std::function<void(const Callback<Json>& found)>& what = {});
// The same for a prize: of what one has already, some comes back at once.
Order::Trace TookForPrize(
    const std::string& mark, int coins, int diamonds,
    const std::function<void(const Money& back, const Callback<Json>& found)>& what);
} // namespace Purse
