// LateReward: money that the user has won, but no answer has brought: it was lost, or there is none. Not every server tells
// what is in the purse by then.
#pragma once

namespace LateReward {
void Count(int coins, int diamonds);
}
