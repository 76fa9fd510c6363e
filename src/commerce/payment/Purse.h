// Purse: the user's coins and diamonds. They change by themselves with every answer of the server that has some in it, and
// when such an answer gets lost, it is asked what there is.
//
//   if (Purse::CanPay(coins, diamonds)) GoodsOrder::Send(...);
#pragma once

#include <optional>

namespace Purse {
// Or tells the user what is missing, and leads to more of it if they like.
bool CanPay(int coins, int diamonds);
// Whether it is enough, without a word.
bool Has(int coins, int diamonds);
// Whether a refusal says that it isn't, though this purse showed enough. The user has been told.
bool IsTooLittle(const Json& refusal);
// Asks what there is now, whether the user is VIP, which changes prices, and whether they have the present of the day.
// `done` hears whether the server told, which it needn't.
void Refresh(const Callback<bool>& done = {});

struct Money {
    long long coins = 0, diamonds = 0;
    bool operator==(const Money&) const = default;
};
// Money that was won or paid for, and no answer has brought. Not every server tells what there is, so it is counted here
// then, unless the purse shows `with` already: what there was with it, if that is known.
void Receive(const Money& more, const std::optional<Money>& with = {});
} // namespace Purse
