#include "commerce/payment/PaidMoney.h"

#include "config/account/MainAccountData.h"

// What only one of the two has told so far. Orders for the same amounts may stand for each other.
using Amounts = std::multiset<std::pair<int, int>>;
static PerWorld<Amounts> messages, answers;

static bool TakeOut(Amounts& told, std::pair<int, int> amounts) {
    auto found = told.find(amounts);
    if (found == told.end())
        return false;
    told.erase(found);
    return true;
}

static void Add(Amounts& told, std::pair<int, int> amounts) {
    told.insert(amounts);
    MainAccountData::Instance()->first_pay = true;
    MainAccountData::Instance()->CalculateMoney(amounts.first, amounts.second);
}

void PaidMoney::OnMessage(int coins, int diamonds, int coinsNow, int diamondsNow) {
    const auto& purse = *MainAccountData::Instance()->userBase;
    bool isTold = coinsNow >= coins && diamondsNow >= diamonds; // some messages don't
    bool isCounted = isTold && purse.jb == coinsNow && purse.zs == diamondsNow; // by a login since
    if (!TakeOut(*answers, {coins, diamonds}) && !isCounted)
        Add(*messages, {coins, diamonds});
}

void PaidMoney::OnAnswer(int coins, int diamonds) {
    if (!TakeOut(*messages, {coins, diamonds}))
        Add(*answers, {coins, diamonds});
}
