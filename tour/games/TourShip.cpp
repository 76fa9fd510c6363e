// Through games on the starship: as one of the crew, with tasks, to the result and into the next game; and with a friend,
// who is a wolf.
#include "config/account/MainAccountData.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/meeting/SKInuptFly.h"
#include "games/spacewolf/panels/SKView.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/AboardShip.h"

#define RESULT "UGUI/UILayerPop/SKResultView/UISKResult/resultnode/"

static std::set<std::string> Players() {
    std::set<std::string> ids;
    for (const auto& [id, user] : SKUserCtr::Instance()->userDic)
        ids.insert(id);
    return ids;
}

void TourShip(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "star-ship");
    AboardShip ship(tour, [&](double seconds) { tour.Wait(seconds); });
    MakeTrouble("games", "rate=3"); // as quick as this walk's clock
    ship.GetReady(eSKIdentity::Gooder);
    auto isAnyEnd = [&] { return ship.IsOut() || ship.IsOver(); };
    ship.PlayUntil([&] { return ship.Has(eSKEvent::EventRoundStart); }, 150, "nobody else comes");
    const auto players = Players();
    tour.Expect(players.size() == 10, "not all seats are taken");
    for (int i = 0; i < 2 && !isAnyEnd(); ++i) { // the battery, and the class
        const int task = ship.TaskId();
        tour.Expect(task != 0, "Juno has nothing to do");
        auto isHandedIn = [&] {
            ship.DoTask();
            return isAnyEnd() || (ship.TaskId() != 0 && ship.TaskId() != task);
        };
        ship.PlayUntil(isHandedIn, 200, "a task has no end");
    }
    MakeTrouble("rooms/SVoteRequest", "refuse=7&message=Once more, please&times=1");
    ship.PlayUntil([&] { return ship.IsOver(); }, 400, "the game has no end");
    tour.Wait(1);
    tour.Snap("result");
    tour.Tap(RESULT "Result/Top/Next");
    tour.Until([&] { return !ship.IsOver(); }, "the result stays");
    // In real time: another client is asked when the robots take too long.
    MakeTrouble("games", "rate=1");
    ship.GetReady(eSKIdentity::Gooder);
    ship.PlayUntil([&] { return ship.Has(eSKEvent::EventFull); }, 90, "there is no second game");
    tour.Expect(Players() == players, "others play the second game");
    ship.Leave();
}

// -- With a friend -----------------------------------------------------------------------------------------------------

// The first one is a wolf, and puts a player to sleep. The second one finds them, tells all, loses the link for a moment,
// and accuses the friend, who leaves with the robots: the game ends without them.
void TourShipOfTwo(Tour& tour) {
    Two two(tour, "playground");
    const std::string friendId = two.Other()->AiUserId;
    LeaveRoom(tour);
    if (two.isFirst) // before they are told how long everything takes
        MakeTrouble("games", "rate=3&break=1");
    two.Meet("outside");
    GoTo(tour, "star-ship");
    AboardShip ship(tour, [&](double seconds) { two.Live(seconds); });
    if (!two.isFirst)
        two.Meet("ready"); // the first one is asked for robots
    ship.GetReady(two.isFirst ? eSKIdentity::Bader : eSKIdentity::Gooder);
    if (two.isFirst)
        two.Meet("ready");
    two.Meet("both have a seat");
    if (two.isFirst) // from here on time goes on: before, robots would have taken all seats
        MakeTrouble("games", "rate=3");
    ship.PlayUntil([&] { return ship.Has(eSKEvent::EventRoundStart); }, 120, "nobody else comes");
    if (!two.isFirst)
        ship.suspect = friendId;
    auto standBy = [&](auto isWanted) { // beside somebody for whom that is true
        for (const auto& [id, user] : SKUserCtr::Instance()->userDic)
            if (auto ai = isWanted(*user) ? AiController::GetInstance()->GetAi(id) : nullptr)
                return StandAt(ai->ThisNode().Position() + Vector3{0, 0.05f, 0.7f}, 180);
    };
    auto tapUntil = [&](auto isWanted, const std::string& button, eSKEvent topic) {
        ship.PlayUntil(
            [&] {
                if (ship.Has(topic))
                    return true;
                standBy(isWanted);
                two.Live(0.4);
                if (auto node = Node::FindInWorld(button + "/on"); node && node->IsActive())
                    tour.Tap(button);
                return false;
            },
            90, "nothing comes of " + button);
    };
    const std::string buttons = "UGUI/UILayerPop/SKView/UISpaceKill/SKOperaPlane/_operabtnNode/";
    if (two.isFirst)
        tapUntil([&](const SKUser& user) { return !user.IsDead() && user.UserId.contains(':'); },
                 buttons + "_killbtn", eSKEvent::EventKill);
    else
        ship.PlayUntil([&] { return ship.Has(eSKEvent::EventKill); }, 120, "all stay awake");
    tour.Snap("asleep");
    two.Meet("asleep");
    if (!two.isFirst)
        tapUntil([](const SKUser& user) { return user.IsDead(); }, buttons + "_baogaoBtn",
                 eSKEvent::EventAlarm);
    ship.PlayUntil([&] { return ship.Has(eSKEvent::EventTalkStart); }, 60, "nobody talks");
    if (!two.isFirst) {
        ship.Write("a:b");
        BreakLink();
        auto before = SKController::GetInstance()->lrsView;
        two.Expect("the page comes anew with the link", [&] { return !before; });
        two.Live(0.5);
        tour.Snap("back-in-the-meeting");
    } else {
        two.Expect("the friend's text is seen",
                   [] { return bool(Node::FindBehaviour<SKInuptFly>()); });
        tour.Snap("text");
    }
    ship.PlayUntil([&] { return ship.Has(eSKEvent::EventExileKilled); }, 240, "nobody votes");
    two.Live(5);
    tour.Snap("sent-away");
    auto wolf = SKUserCtr::Instance()->GetData(two.isFirst ? OwnId() : friendId);
    tour.Expect(wolf && wolf->IsDead(), "the wolf stays");
    two.Meet("sent away");
    if (two.isFirst)
        return ship.Leave();
    ship.PlayUntil([&] { return ship.IsOver(); }, 60, "the game doesn't end without the friend");
    two.Live(1);
    tour.Snap("result");
    MakeTrouble("games", "");
    tour.Tap(RESULT "Leave");
    tour.Arrive("UIHome11");
}
