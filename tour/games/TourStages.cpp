// The tour through the other stages of a match, each in a match of its own.
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "core/events/MessageTypes.h"
#include "games/parkour/ParkourTrack.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "player/PlayerController.h"
#include "player/playing/GamePlayer.h"
#include "player/playing/GamePlayerManager.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/games/MatchState.h"

using DANGame::DANGameMain, Mox_HL::GameState;

// Until one can move, with a picture on the way.
static void Begin(Tour& tour, const char* room) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=3"); // about as fast as a walk's own clock
    GoTo(tour, room);
    tour.Until(MatchIs(GameState::Start), "nobody is ready for the stage", 90);
    tour.Wait(2);
    tour.Snap("film");
    tour.Until(MatchIs(GameState::Playing), "the stage doesn't begin", 30);
    tour.Wait(0.5);
    tour.Snap("begins");
}
static void End(Tour& tour) {
    Go(0, 0);
    DANGameMain::Instance()->GameQuit();
    tour.Arrive("UIHome11", 30);
}
static bool IsOut() { return !Mox_HL::DANGameStage::IsAlive(); }

// Panes give way; below the last of them one is out, and watches the others.
void TourHoneycomb(Tour& tour) {
    Begin(tour, "party-honeycomb");
    auto pane = Mox_HL::GameComponentManager::Instance()->GetComponentByTag("fengchao");
    StandAt(pane->ThisNode().Position() + Vector3{0, 0.3f, 0}, 180);
    const float high = Place().y;
    tour.Wait(0.85);
    tour.Snap("sinks");
    tour.Until([&] { return Place().y < high - 1; }, "the pane holds for ever");
    StandAt({30, -6, 0}, 180); // past all panes
    tour.Until(&IsOut, "who falls isn't out");
    tour.Arrive("watcherview");
    tour.Wait(0.5);
    tour.Snap("watches");
    End(tour);
}

// She turns round; who walks on is out.
void TourDoll(Tour& tour) {
    Begin(tour, "party-doll");
    const float before = Place().z;
    Go(0, 1);
    tour.Until([&] { return Place().z > before + 1 || IsOut(); }, "nobody gets nearer to her");
    if (!IsOut()) { // otherwise she has looked already
        Go(0, 0);
        tour.Arrive("redteam");
        Go(0, 1);
        tour.Snap("looks");
    }
    tour.Until(&IsOut, "who walks on isn't out"); // at the latest when she turns round again
    tour.Wait(1);
    tour.Snap("caught");
    End(tour);
}

// Everybody has a gun, which stays there.
void TourFoam(Tour& tour) {
    Begin(tour, "party-foam");
    tour.Until([] { return bool(OwnPlayer()->Shooter()); }, "nobody has a gun");
    tour.Wait(1);
    Watcher::Dispatch(MessageTypes::FireDown, true);
    tour.Wait(1);
    tour.Snap("fires");
    Watcher::Dispatch(MessageTypes::FireDown, false);
    tour.Wait(8);
    tour.Snap("battle");
    End(tour);
    tour.Expect(!OwnPlayer() || !OwnPlayer()->Shooter(), "the gun came along");
}

// A fall leads back to the last gate, the gate at the end lets one through.
void TourRaceStage(Tour& tour) {
    Begin(tour, "party-race");
    Go(0, 1);
    tour.Wait(2.5);
    tour.Snap("runs");
    Go(0, 0);
    StandAt({20, -2, 24}, 0);
    tour.Until([] { return Place().y > -0.5f; }, "who falls isn't back");
    tour.Wait(0.4);
    tour.Snap("back");
    StandAt({0, 0.3f, 84}, 0);
    Go(0, 1);
    tour.Until(&IsOut, "nobody gets through the goal");
    tour.Wait(1);
    tour.Snap("through");
    End(tour);
}

// Whoever falls off is back on the pieces; the last one leads through the goal, also when the server refuses that once.
void TourPieces(Tour& tour) {
    Begin(tour, "party-pieces");
    Go(0, 1);
    tour.Wait(3);
    tour.Snap("runs");
    Go(0, 0);
    const Vector3 here = Place();
    StandAt(here - Vector3{0, 30, 0}, 0);
    tour.Until([&] { return Place().y > here.y - 8; }, "who falls isn't back");
    tour.Wait(0.4);
    tour.Snap("back");

    auto pieces = Node::FindBehaviours<ParkourTrack>();
    auto last =
        std::ranges::max_element(pieces, {}, [](const auto& piece) { return piece->StartPos().z; });
    MakeTrouble("rooms/EStageCrossRequest", "refuse=1&times=1");
    StandAt((*last)->BornPos(), 0);
    tour.Until(&IsOut, "nobody gets through the goal");
    tour.Wait(1);
    tour.Snap("through");
    End(tour);
}

// Three stages, the podium, and once again.
void TourWholeMatch(Tour& tour) {
    Begin(tour, "party-short");
    for (unsigned stage = 1;; ++stage) {
        Go(0, 1);
        tour.Wait(3);
        tour.Snap("plays");
        Go(0, 0);
        tour.Arrive("DANStageSettlementScene", 90);
        tour.Wait(1.5);
        tour.Snap("settlement");
        if (stage == 3)
            break;
        tour.Until([=] { return DANGameMain::Instance()->mstageindex() > stage; },
                   "no other stage comes", 60);
        tour.Until(MatchIs(GameState::Playing), "the next stage doesn't begin", 90);
    }
    tour.Until(MatchIs(GameState::Over), "there is no podium", 60);
    tour.Wait(1);
    tour.Snap("podium");
    DANGameMain::Instance()->PlayAgain();
    tour.Until(MatchIs(GameState::Start), "nobody plays again", 90);
    End(tour);
}
