#include "commerce/payment/PaidMoney.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "net/http/Payments.h"

// What only one of the two has told so far. Orders for the same amounts may stand for each other.
struct Told {
    int coins, diamonds;
    double at; // in Clock::SinceStart()
};
static PerWorld<std::vector<Told>> messages, answers;

static bool TakeOut(std::vector<Told>& told, int coins, int diamonds, double since = 0) {
    auto found = std::ranges::find_if(told, [=](const Told& one) {
        return one.coins == coins && one.diamonds == diamonds && one.at >= since;
    });
    if (found == told.end())
        return false;
    told.erase(found);
    return true;
}

// The server knows best what there is, if it tells.
static void Count(const Callback<>& otherwise) {
    Purse::Refresh([otherwise](bool isTold) {
        if (!isTold)
            otherwise();
    });
}

static void Add(int coins, int diamonds) {
    Purse::Expect({-coins, -diamonds}); // it is there
    MainAccountData::Instance()->CalculateMoney(coins, diamonds);
}

static void Expect(std::vector<Told>& told, int coins, int diamonds) {
    told.push_back({coins, diamonds, Clock::SinceStart()});
    MainAccountData::Instance()->first_pay = true;
    Purse::Expect({coins, diamonds});
}

void PaidMoney::OnMessage(int coins, int diamonds, int coinsNow, int diamondsNow) {
    const bool isKnown = TakeOut(*answers, coins, diamonds);
    if (!isKnown)
        Expect(*messages, coins, diamonds);
    const bool isTold = // not every message tells
        coinsNow >= coins && diamondsNow >= diamonds && coinsNow + diamondsNow > 0;
    Count([=] {
        if (isTold && !Payments::AreUnderWay())
            Purse::Take({coinsNow, diamondsNow});
        else if (!isKnown) // else that may have been about another order
            Add(coins, diamonds);
    });
}

void PaidMoney::OnAnswer(int coins, int diamonds, double ordered) {
    if (TakeOut(*messages, coins, diamonds, ordered))
        return Purse::Refresh();
    Expect(*answers, coins, diamonds);
    Count([=] { Add(coins, diamonds); });
}
