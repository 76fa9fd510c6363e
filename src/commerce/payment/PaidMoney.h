// PaidMoney: puts what was bought for real money on the account, once. The server tells of an order twice: in a message
// of its own, which doesn't say which order it is about, and when it is asked. Either may come first, late or never.
#pragma once

namespace PaidMoney {
void OnMessage(int coins, int diamonds, int coinsNow, int diamondsNow); // the user's then
// `ordered`: when, in Clock::SinceStart(). Messages from before are about other orders.
void OnAnswer(int coins, int diamonds, double ordered = 0);
} // namespace PaidMoney
