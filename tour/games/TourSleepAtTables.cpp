// Two friends sit at a table of wolves, of spies, and aboard the ship, and the phone of one sleeps: first in a vote, or in
// somebody's turn to talk, then until it is over.
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/whoisspy/WISGame.h"
#include "tour/MakeTrouble.h"
#include "tour/games/AboardShip.h"
#include "tour/games/AtTheFire.h"
#include "tour/games/SleepingPhone.h"

#include <map>

using WhoIsSpy::WISGame;
using Sight = SleepingPhone::Sight;
constexpr auto SecondsIn = &SleepingPhone::SecondsIn;

static std::string Listed(const std::map<int, std::string>& seats) {
    std::string all;
    for (const auto& [seat, who] : seats)
        all += Format("{0} {1}, ", seat, who);
    return all;
}

// -- Wolves ------------------------------------------------------------------------------------------------------------

static Sight AtFire() {
    std::map<int, std::string> seats;
    for (const auto& [id, user] : LRSDataCtr::Instance()->userDic)
        seats[user->sit] = id + (user->IsOut() ? " is out" : "") +
                           (user->ispolice ? " is sheriff" : "") +
                           (user->offline ? " is away" : "");
    auto event = LRSEventCtr::Instance()->curLrsEvent;
    return {Format("day {0} {1}: {2}", event->round, EnumName(event->topic), Listed(seats)),
            SecondsIn({{"fangzhuplane", "Panel/Top/Time/Left"}, {"titleBar", "time/left"}})};
}

void TourSleepAtFire(Tour& tour) {
    SleepingPhone phone(tour, "wolf-camp");
    Two& two = phone.two;
    AtTheFire fire(tour, [&](double seconds) { two.Live(seconds); });
    fire.SitDown(two.isFirst ? 3 : 5, eLRSIdentity::Wolf);
    two.Meet("sit");
    auto has = [&](eLRSEvent topic) { return [&fire, topic] { return fire.Has(topic); }; };
    two.Expect("the wolves wake up", has(eLRSEvent::EventWolfStart), 90);
    two.Live(1);
    phone.Sleep("hunt", SleepingPhone::Short, &AtFire);
    fire.PlayUntil(has(eLRSEvent::EventPoliceApplyStart), 60, "nobody wants to be sheriff");
    phone.Sleep("election", SleepingPhone::Long, &AtFire);
    fire.PlayUntil(has(eLRSEvent::EventExileStart), 60, "nobody votes");
    two.Live(1);
    phone.Sleep("exile", SleepingPhone::Short, &AtFire);
    phone.Sleep("exiled", SleepingPhone::Long, &AtFire);
    phone.GoHome();
}

// -- Spies -------------------------------------------------------------------------------------------------------------

static Sight AtLibrary() {
    auto table = WISGame::Running()->GameInfo();
    std::map<int, std::string> seats;
    const bool isVote = table->Status == GameState::GameStatusVote;
    for (const auto& user : table->Users)
        seats[int(user->Sit)] = user->UserId + (user->IsOut() ? " is out" : "") +
                                (isVote && user->isVoted ? " has voted" : "") +
                                (user->isOnline ? "" : " is away");
    return {Format("round {0} {1}: {2}", table->Round, EnumName(table->Status), Listed(seats)),
            SecondsIn({{"UIWIS", "Top/Now/Time/CountDown"}})};
}

void TourSleepWithSpies(Tour& tour) {
    SleepingPhone phone(tour, "spy-library");
    Two& two = phone.two;
    tour.Arrive("UIWIS", 60);
    tour.Tap(two.isFirst ? "Seat3" : "Seat6");
    two.Meet("sit");
    auto is = [](GameState state) {
        return [state] { return WISGame::Running()->GameInfo()->Status == state; };
    };
    two.Expect("somebody talks", is(GameState::GameStatusTalk), 90);
    two.Live(1);
    phone.Sleep("talk", SleepingPhone::Short, &AtLibrary);
    two.Expect("all vote", is(GameState::GameStatusVote), 150);
    two.Live(1);
    phone.Sleep("vote", SleepingPhone::Short, &AtLibrary);
    phone.Sleep("result", SleepingPhone::Long, &AtLibrary);
    phone.GoHome();
}

// -- The ship ----------------------------------------------------------------------------------------------------------

static Sight AtShip() {
    std::map<int, std::string> seats;
    for (const auto& [id, user] : SKUserCtr::Instance()->userDic)
        seats[user->Sit] =
            id + (user->IsDead() ? " is out" : "") + (user->Offline ? " is away" : "");
    auto event = SKEventCtr::Instance()->curskevent;
    if (!event)
        return {"no game", {}};
    return {Format("round {0} {1}, {2} tasks: {3}", event->round, EnumName(event->topic),
                   SKTaskCtr::Instance()->curtaskFinishNum, Listed(seats)),
            SecondsIn({{"waitTimeObj", "waitTime"}, {"yuyintime", ""}})};
}

void TourSleepAboard(Tour& tour) {
    SleepingPhone phone(tour, "star-ship");
    Two& two = phone.two;
    AboardShip ship(tour, [&](double seconds) { two.Live(seconds); });
    if (two.isFirst) // or robots take all seats before the second one has theirs
        MakeTrouble("games", "break=1");
    else
        two.Meet("ready"); // the first one is asked for robots
    ship.GetReady(eSKIdentity::Gooder);
    if (two.isFirst)
        two.Meet("ready");
    two.Meet("both have a seat");
    if (two.isFirst)
        MakeTrouble("games", "");
    auto has = [&](eSKEvent topic) { return [&ship, topic] { return ship.Has(topic); }; };
    ship.PlayUntil(has(eSKEvent::EventRoundStart), 120, "nobody else comes");
    phone.Sleep("walk", SleepingPhone::Short, &AtShip);
    ship.PlayUntil(has(eSKEvent::EventTalkStart), 300, "nobody calls");
    phone.Sleep("talk", SleepingPhone::Short, &AtShip);
    two.Expect("all vote", has(eSKEvent::EventExileStart), 200); // and nobody answers for them
    phone.Sleep("vote", SleepingPhone::Short, &AtShip);
    phone.Sleep("result", SleepingPhone::Long, &AtShip);
    phone.GoHome();
}
