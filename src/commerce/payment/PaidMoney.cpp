#include "commerce/payment/PaidMoney.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"

// What only the message or only the answer has told so far. Orders for the same amounts may stand for each other.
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

static void Receive(std::vector<Told>& told, const Purse::Money& money,
                    const std::optional<Purse::Money>& with = {}) {
    told.push_back({int(money.coins), int(money.diamonds), Clock::SinceStart()});
    MainAccountData::Instance()->first_pay = true;
    Purse::Receive(money, with);
}

// The message tells what the user had right after paying: a login may have counted it already, or some of it is spent.
void PaidMoney::OnMessage(int coins, int diamonds, int coinsNow, int diamondsNow) {
    if (TakeOut(*answers, coins, diamonds))
        return Purse::Refresh(); // the answer may have been about another order
    const bool isTold = coinsNow >= coins && diamondsNow >= diamonds; // not every message tells
    Receive(*messages, {coins, diamonds},
            isTold ? std::optional(Purse::Money{coinsNow, diamondsNow}) : std::nullopt);
}

void PaidMoney::OnAnswer(int coins, int diamonds, double ordered) {
    if (TakeOut(*messages, coins, diamonds, ordered))
        return Purse::Refresh();
    Receive(*answers, {coins, diamonds});
}
