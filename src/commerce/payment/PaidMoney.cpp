#include "commerce/payment/PaidMoney.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"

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

// The server knows best what there is. Only if it doesn't tell that the amounts must do.
static void Count(std::vector<Told>& told, int coins, int diamonds, const Callback<>& add) {
    told.push_back({coins, diamonds, Clock::SinceStart()});
    MainAccountData::Instance()->first_pay = true;
    Purse::Refresh([add](bool isTold) {
        if (!isTold)
            add();
    });
}

void PaidMoney::OnMessage(int coins, int diamonds, int coinsNow, int diamondsNow) {
    if (TakeOut(*answers, coins, diamonds))
        return Purse::Refresh(); // that may have been about another order
    Count(*messages, coins, diamonds, [=] {
        const auto& purse = *MainAccountData::Instance()->userBase;
        bool isIn = coinsNow >= coins && diamondsNow >= diamonds;     // not every message tells
        if (!isIn || purse.jb != coinsNow || purse.zs != diamondsNow) // else the login brought it
            MainAccountData::Instance()->CalculateMoney(coins, diamonds);
    });
}

void PaidMoney::OnAnswer(int coins, int diamonds, double ordered) {
    if (TakeOut(*messages, coins, diamonds, ordered))
        return Purse::Refresh();
    Count(*answers, coins, diamonds,
          [=] { MainAccountData::Instance()->CalculateMoney(coins, diamonds); });
}
