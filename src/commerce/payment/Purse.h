// Purse: the user's coins and diamonds. They change by themselves with every answer of the server that has some in it.
//
//   if (Purse::CanPay(coins, diamonds)) GoodsOrder::Send(...);
#pragma once

namespace Purse {
// Or tells the user what is missing, and leads to more of it if they like.
bool CanPay(int coins, int diamonds);
// Whether it is enough, without a word.
bool Has(int coins, int diamonds);
// After a lost answer: asks what there is now. `done` hears whether the server told.
void Refresh(const Callback<bool>& done = {});
} // namespace Purse
