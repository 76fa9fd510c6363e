/*
 * Refreshes the purse, and counts the given amounts locally only if that told nothing, lest they
 * count twice.
 */
#include "tasks/reward/LateReward.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"

void LateReward::Count(int coins, int diamonds) {
    Purse::Refresh(Callback<bool>([=](bool isTold) {
        if (!isTold)
            MainAccountData::Instance()->CalculateMoney(coins, diamonds);
    }));
}
