// Two friends play whole games while now the one, now the other loses the link, at every other thing that happens. Both see the
// same result, play on, and walk about elsewhere.
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/hiding/DMMGameMain.h"
#include "games/module/MoxGameStateManager.h"
#include "games/whoisspy/WISGame.h"
#include "hub/HomeController.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/Words.h"
#include "tour/games/AboardShip.h"
#include "tour/games/AtTheFire.h"
#include "tour/games/BeforeOthers.h"

using WhoIsSpy::WISGame;

namespace {

// Takes two friends through whole games while links break at chosen moments, and checks that both
// end up with the same result. The class brings both into one room, decides whose link breaks,
// compares the result pages and finishes with a walk elsewhere; the tours for two supply the
// game's own steps. The last tour is for one player and lets three games end unseen. Settings made
// for the games stay in force until another call replaces them, so each tour clears its own at the
// end.
class LostLinks {
public:
    LostLinks(Tour& tour, const std::string& roomId, const char* page)
        : two(tour, "playground"), tour_(tour) {
        LeaveRoom(tour);
        BeforeOthers(two, "come", "rate=2", [&] {
            GoTo(tour, roomId);
            tour.Arrive(page, 60);
        });
    }

    // `number` counts what has happened, for both the same.
    void Happened(std::size_t number) {
        // Only a change counts, and only to an odd number: 1 and 5 break the first one's link, 3
        // and 7 the second one's, 2 and 4 nobody's. A number that passes between two calls breaks
        // nothing.
        if (std::exchange(last_, number) != number && number % 2 == 1 &&
            (number / 2 % 2 == 0) == two.isFirst)
            BreakLink();
    }

    void CompareResults(std::string_view page) {
        two.Live(2);
        tour_.Picture("result");
        std::string own;
        for (const auto& label : Node::FindInWorld(page)->GetAllBelow<engine::Label>()) {
            const std::string& text = label->Text();
            // The same person is "You" on one screen and has a name on the other, so these labels
            // are left out on both sides.
            const bool isOwn = text == "You" || text == "Juno" || text == "Milo";
            if (!isOwn && !text.contains("0:")) // how long it stays
                own += text + "|";
        }
        // The texts are joined in the order of the page, so the same words in another order count
        // as a difference too.
        tour_.Expect(two.Exchange("result", own) == own, "the results differ: " + own);
    }

    void GoElsewhere() {
        GoTo(tour_, "greenhouse");
        tour_.Arrive("UIRefreshScene");
        WalkElsewhere(tour_, [&](double seconds) { two.Live(seconds); });
        LeaveRoom(tour_);
        // One of them clears the setting for both, and does so before the meeting, so that neither
        // goes on while it still holds.
        if (two.isFirst)
            MakeTrouble("games", "");
        two.Meet("home");
    }

    Two two;

private:
    Tour& tour_;
    std::size_t last_ = 0;
};

} // namespace

void TourSpiesLost(Tour& tour) {
    LostLinks links(tour, "spy-library", "UIWIS");
    Two& two = links.two;
    auto table = [] { return WISGame::Running()->GameInfo(); };
    auto sit = [&](const std::string& when) {
        BeforeOthers(two, "sit " + when, "rate=2", [&] {
            tour.Tap(two.isFirst ? "Seat3" : "Seat6");
            // The tap only asks for the seat; the table must list the player before the others
            // follow.
            two.Expect("has a seat", [&] { return bool(table()->Self()); });
        });
    };
    sit("at first");
    auto isOver = [&] {
        // Four numbers are set apart for each round, so round 2 with status 1 gives 9. As the
        // round adds a multiple of 4, the status alone decides: 1 strikes the first one, 3 the
        // second, in each round.
        links.Happened(std::size_t(table()->Round) * 4 + std::size_t(table()->Status));
        return WISGame::Running()->GameOver;
    };
    constexpr double longest = 400;
    // Each call of `isOver` also reports what has happened, so the loop must keep asking and not
    // just sleep. The limit keeps a stuck game from holding the tour for ever.
    for (double passed = 0; !isOver() && passed < longest; passed += 0.5) {
        two.Live(0.5);
        // Ends the player's own turn whenever the button is there. The result is dropped, because
        // the button may vanish before the finger lands.
        if (auto done = Node::FindInWorld("Done"))
            (void)engine::Touch::Tap(done);
    }
    tour.Expect(isOver(), "the game has no end");
    two.Live(4);
    links.CompareResults("UIWISView");
    two.Expect("the next one begins", [] { return !WISGame::Running()->GameOver; }, 60);
    sit("again");
    // Waits as far as a vote, so that the second game is seen to be really played before both
    // leave in the middle of it.
    two.Expect("it is played", [&] { return table()->Status == GameState::GameStatusVote; }, 150);
    tour.Tap("UGUI/UILayerPop/UIWISView/UIWIS/backBtn");
    tour.Arrive("LeaveGame");
    tour.Tap("UGUI/UILayerPop/LeaveGame/Box/Buttons/Leave");
    tour.Arrive("UIHome11", 60);
    links.GoElsewhere();
}

void TourHidingLost(Tour& tour) {
    LostLinks links(tour, "hiding-house", "DMMGameView");
    Two& two = links.two;
    auto is = [](Mox_HL::GameState state) {
        return DMMGameMain::Instance()->GetStateManager()->StateAskedFor() == state;
    };
    using enum Mox_HL::GameState;
    two.Expect("is ready", [&] { return is(Ready); });
    if (!two.isFirst) { // the others wait
        MakeTrouble("games", "break=1");
        BreakLink();
        two.Live(12);
        // Replaces the break=1 set above; otherwise the rest of the game would run under it.
        MakeTrouble("games", "rate=2");
    } else {
        two.Expect("counts", [&] { return is(Start); }, 90);
        BreakLink();
    }
    two.Expect("plays", [&] { return is(Playing); }, 90);
    // Here both lose the link at once, and after 8 seconds the round must still be on.
    BreakLink();
    two.Live(8);
    tour.Picture("plays-on");
    tour.Expect(is(Playing), "a lost link ends the game");
    if (Node::FindInWorld("attackbtn")) // by that the others know who seeks
        tour.Tap("attackbtn");
    two.Expect("the game ends", [&] { return is(Over); }, 110);
    links.CompareResults("settlement");
    tour.Tap("Again");
    two.Expect("is ready again", [&] { return is(Ready); });
    LeaveRoom(tour);
    links.GoElsewhere();
}

// A vote's answer is lost, and games end while there is no link; the user reads that they are over.
void TourLostEnds(Tour& tour) {
    SignInAsJuno(tour);
    auto hurry = [] { MakeTrouble("games", "rate=3"); };
    // Cuts the room off first, then lets the game race past its end. At rate=300, 8 seconds hold
    // about 2400 seconds of play. The pace is slowed before the room is reachable again, and then
    // the toast has to tell what was missed.
    auto missTheEnd = [&](const char* name) {
        MakeTrouble("rooms/" + OwnId(), "break=1");
        MakeTrouble("games", "rate=300");
        Tour::KeepPace(1);
        tour.Wait(8);
        MakeTrouble("games", "");
        MakeTrouble("rooms/" + OwnId(), "");
        tour.Until([] { return Words::OfToast() == "The game is over"; },
                   std::string(name) + " play on", 60);
        tour.Wait(2);
        tour.Picture(name);
    };
    auto live = [&](double seconds) { tour.Wait(seconds); };

    GoTo(tour, "spy-library");
    tour.Arrive("UIWIS", 60);
    hurry();
    tour.Tap("Seat3");
    auto table = [] { return WISGame::Running()->GameInfo(); };
    tour.Until([&] { return table()->Status == GameState::GameStatusVote; }, "no vote", 300);
    // Back to the usual pace, so that the vote doesn't run out while its answer is lost.
    MakeTrouble("games", "");
    // Just one answer is lost, so a further try can get through. The player's own entry at the
    // table must show the vote in the end.
    MakeTrouble("rooms/UVoteRequest", "lose=1&times=1");
    tour.Tap("Seat5");
    tour.Tap("SendVote");
    tour.Until([&] { return table()->Self()->isVoted; }, "nothing tells that the vote counts");
    tour.Picture("voted");
    missTheEnd("spies");
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11", 60);

    GoTo(tour, "wolf-camp");
    AtTheFire fire(tour, live);
    hurry();
    fire.SitDown(5, eLRSIdentity::Hunter);
    // The night shows that the game is under way; only then is there an end to miss.
    fire.PlayUntil([&] { return fire.Has(eLRSEvent::EventNight); }, 200, "no wolves");
    missTheEnd("wolves");
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11", 60);

    GoTo(tour, "star-ship");
    AboardShip ship(tour, live);
    hurry();
    ship.GetReady(eSKIdentity::Gooder);
    ship.PlayUntil([&] { return ship.Has(eSKEvent::EventRoundStart); }, 150, "no crew");
    missTheEnd("ship");
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11", 60);
}
