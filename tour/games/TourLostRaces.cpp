// Two friends play to the end, and now one, now the other loses the link where it hurts: before the start, while somebody gets
// through or sings, just before the result. Both see the same result, and play another game.
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/module/MoxGameStateManager.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"
#include "games/race/results/SugarSettlementPanel.h"
#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongView.h"
#include "games/stage/DANGameMain.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"

// Plays a race, matches and singing in turns with a friend, and breaks one link at a time at set
// points. Both clients run the same code, and comparing `isFirst` with the stage, match or count
// tells each whether it is its turn to lose the link. Meetings keep the two in step, so that a
// break falls where it is meant to. Small predicates read the running game; most of them need it
// to be there already, so the order of the waits matters.
static void LoseLink(Two& two, const char* when) {
    two.Say(Format("loses the link {0}", when));
    BreakLink();
}
static void GoElsewhere(Tour& tour, Two& two) {
    EnterRoom(tour, "greenhouse");
    WalkElsewhere(tour, [&](double seconds) { two.Live(seconds); });
    LeaveRoom(tour);
}
// Both sides must call this with the same `what`. Each compares for itself, so a difference fails
// on both, with its own value first.
static void ExpectSame(Tour& tour, Two& two, const std::string& what, const std::string& seen) {
    const std::string other = two.Exchange(what, seen);
    tour.Expect(seen == other, Format("{0}: {1} here, {2} there", what, seen, other));
}

// -- The obstacle race ---------------------------------------------------------------------------------------------------

static bool Runs(unsigned stage) {
    // Also makes sure that the map is there, which the tour needs to find the finish.
    auto race = SugarGame::Running();
    return race && race->GameInfo && race->GameInfo->Round == stage && race->GameMap &&
           !race->loadingScene;
}
// True as well when no race is loaded at all, so it means something only after or together with
// `Runs`.
static bool IsOpen() { return !Node::FindInWorld("StartObstacle"); }
static bool IsThrough(unsigned stage) {
    return SugarGame::Running()->GameInfo->GetSelf()->HasCrossed(stage);
}
// The panel can exist while it is still hidden, so finding it isn't enough.
static bool HasRaceResult() {
    auto panel = Node::FindBehaviour<SugarSettlementPanel>();
    return panel && panel->ThisNode().IsActive();
}

void TourRaceLost(Tour& tour) {
    Two two(tour);
    BeforeOthers(two, "come", "", [&] { GoTo(tour, "obstacle-race"); });
    two.Expect("waits", [] { return SugarGame::Running() && SugarGame::Racer(); }, 60);
    if (!two.isFirst)
        LoseLink(two, "before the start");
    for (unsigned stage = 1; stage <= 3; ++stage) {
        two.Expect(Format("stage {0}", stage), [=] { return Runs(stage); }, 120);
        // In stages 1 and 3 the first one loses the link in the countdown and the second before
        // the finish; in stage 2 it is the other way round.
        if (two.isFirst == (stage % 2 == 1))
            LoseLink(two, "in the countdown");
        two.Expect("may run", &IsOpen, 30);
        two.Live(1);
        if (two.isFirst != (stage % 2 == 1))
            LoseLink(two, "before the finish");
        const Vector3 finish = SugarGame::Running()->GameMap->EndPoint->ThisNode().Position();
        // Both start 4.5 short of the finish and 2 apart: with the finish at z = 100 they stand at
        // 95.5. They still have to run across, since the game must notice the crossing itself.
        StandAt(finish + Vector3{two.isFirst ? 1.f : -1.f, 0.2f, -4.5f}, 0);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        two.Expect("is through", [=] { return IsThrough(stage); });
        // The movement goes on until it is set to zero, so without this they would run on into the
        // next steps.
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        // The break below must not come before both have crossed; only then does it fall between
        // the finish and the result.
        two.Meet(Format("through {0}", stage));
        if (two.isFirst)
            LoseLink(two, "before the result");
    }
    two.Expect("the result", &HasRaceResult, 90);
    two.Live(1);
    tour.Picture("result");
    std::string places;
    // Lists only those who crossed in stage 3, with their place; somebody without a state for that
    // stage is passed over.
    for (const auto& user : SugarGame::Running()->GameInfo->Users)
        if (const auto* state = user->GetState(3); state && state->IsCross)
            places += Format("{0}: {1} ", user->UserId, state->CrossIndex);
    ExpectSame(tour, two, "places", places);
    if (Node::FindInWorld("NextBtn"))
        tour.Tap("NextBtn");
    two.Live(0.5);
    tour.Tap("AgainBtn");
    two.Expect("another race", [] { return Runs(1) && IsOpen(); }, 120);
    two.Live(1);
    tour.Picture("again");
    SugarGame::Running()->LeaveGame();
    tour.Arrive("UIHome11", 30);
    GoElsewhere(tour, two);
    two.Meet("home");
}

// -- A match of stages: who loses the link is out of it, and home --------------------------------------------------------

using DANGame::DANGameMain, Mox_HL::GameState;

static bool Is(GameState state) {
    auto match = DANGameMain::Instance();
    return match && match->GetStateManager() && match->GetStateManager()->StateAskedFor() == state;
}

void TourMatchLost(Tour& tour) {
    Two two(tour);
    for (bool isFirstLost : {false, true}) {
        // In the first match the second player drops out, in the second match the first one does.
        const bool isLost = two.isFirst == isFirstLost;
        const std::string which = isFirstLost ? "second " : "first ";
        BeforeOthers(two, "come to the " + which + "match", "", [&] {
            // Whoever is to drop out now stayed to the podium last time and goes on from there;
            // the friend was sent home and has to come in again.
            if (isFirstLost && isLost) // she sees the last one's results
                tour.Tap("Again");
            else
                GoTo(tour, "party-paint");
        });
        two.Expect(which + "match", [] { return Is(GameState::Start); }, 90);
        if (isLost && !isFirstLost)
            LoseLink(two, "in the countdown");
        if (!isLost || isFirstLost)
            two.Expect("plays", [] { return Is(GameState::Playing); }, 60);
        if (isLost && isFirstLost) {
            // Lets the match run for a while, so that this break comes late in it, unlike the one
            // in the countdown.
            two.Live(40);
            LoseLink(two, "before the result");
        }
        if (isLost) {
            two.Expect("is home", [] { return bool(Node::FindInWorld("UIHome11")); }, 60);
            two.Live(1);
            tour.Picture("home");
            GoElsewhere(tour, two);
        } else {
            two.Expect("the podium", [] { return Is(GameState::Over); }, 120);
            two.Live(2);
            tour.Picture("podium");
        }
        two.Meet(which + "end");
    }
    // Only the second player is still in a match here: the first one lost the link in the last
    // match and has already been elsewhere.
    if (!two.isFirst) {
        DANGameMain::Instance()->GameQuit();
        tour.Arrive("UIHome11", 30);
        GoElsewhere(tour, two);
    }
    two.Meet("home");
}

// -- Singing in turns ----------------------------------------------------------------------------------------------------

static Ref<RobSongView> Turns() { return RobSongController::Instance->robSongView; }

// By turns each of them, every few seconds: it meets every part of a round.
void TourTurnsLost(Tour& tour) {
    constexpr double pause = 9; // shorter links look like those of a second device
    constexpr int most = 12;
    Two two(tour);
    for (int game = 1; game <= 2; ++game) {
        BeforeOthers(two, Format("sit {0}", game), "", [&] {
            GoTo(tour, "singing-in-turns");
            tour.Arrive("RobSongView", 60);
            tour.Tap(two.isFirst ? "Seat1" : "Seat4");
            two.Expect("has a seat", [] { return Turns()->Page()->RetrGeadId(OwnId()) > 0; });
        });
        two.Expect("the game begins", [] { return Turns()->IsGameOn(); }, 60);
        int losses = 0;
        double last = Clock::SinceStart();
        auto isOver = [&] {
            // Each client counts the losses of both by its own clock. With 9 seconds between them,
            // one player's link breaks about every 18 seconds.
            if (Clock::SinceStart() > last + pause && losses < most) {
                last = Clock::SinceStart();
                // Odd counts are the first one's, even counts the second one's.
                if ((++losses % 2 == 1) == two.isFirst)
                    LoseLink(two, "in a round");
                // After the twelfth loss the first game is hurried along, so that it ends within
                // the 300 seconds allowed.
                if (losses == most && two.isFirst && game == 1)
                    MakeTrouble("games", "rate=10");
            }
            // Both grab whenever the hint is up, straight through the page and not with a finger.
            if (Node::FindInWorld("GrabHint"))
                Turns()->Page()->grabbed();
            // The first game is played to its end; the second is left after the fourth loss, while
            // it may still be going on.
            return game == 2 ? losses > 3 : !Turns()->IsGameOn();
        };
        two.Expect("its end", isOver, 300);
        two.Live(1);
        tour.Picture("end");
        if (Node::FindInWorld("settleUiExit")) // the result, which closes by itself
            tour.Tap("settleUiExit");
        else
            LeaveRoom(tour);
        tour.Arrive("UIHome11", 60);
        two.Meet(Format("end {0}", game));
        // Only after both are out, and before the next game, which must start at the usual pace.
        if (two.isFirst)
            MakeTrouble("games", "");
    }
    GoElsewhere(tour, two);
    two.Meet("home");
}
