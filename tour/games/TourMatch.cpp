// The tour through a match: the people of the server fill the seats, a floor is painted, and three of them stand on the
// podium.
#include "games/stage/DANGameModel.h"
#include "games/stage/kinds/DANGameStage_TuYa.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/games/MatchState.h"

using DANGame::DANGameMain;
using Mox_HL::GameState;

// Follows one match through its views and states, with a snapshot at the stops, then starts a
// second one and leaves it for an ordinary room. Arrive and Until hold the walk until the game has
// got as far as the next step needs, so the steps can't change places.
void TourMatch(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "party-paint");
    tour.Arrive("DANMatchView");
    tour.Wait(2);
    tour.Snap("waiting");
    tour.Arrive("DANLoadSceneView", 40);
    tour.Wait(1.5);
    tour.Snap("which");
    tour.Until(MatchIs(GameState::Start), "nobody is ready for the stage", 60);
    tour.Wait(1);
    tour.Snap("film");
    tour.Arrive("DANGameView", 30);
    tour.Snap("three");
    tour.Until(MatchIs(GameState::Playing), "the stage doesn't begin", 30);

    auto stage = DANGameMain::Instance()->mstage.As<Mox_HL::DANGameStage_TuYa>();
    // Red and blue are added up, so it doesn't matter which side the user paints for.
    int before = stage->curredscroe() + stage->curbluescroe();
    for (auto [x, y] : {std::pair(0.f, 1.f), {0.7f, 0.7f}, {-1.f, 0.f}}) {
        Go(x, y);
        tour.Wait(1.2);
    }
    // Go holds its direction until the next call. Without this stop the avatar would still be
    // walking when it is put beside the floor.
    Go(0, 0);
    tour.Snap("painting");
    tour.Expect(stage->curredscroe() + stage->curbluescroe() > before, "nobody paints anything");

    StandAt({0, 0.5f, 30}, 0); // beside the floor
    // The avatar stands still at z 30, so a z below 12 means that the game has brought it back.
    tour.Until([] { return Place().z < 12; }, "nobody comes back");
    tour.Wait(0.3);
    tour.Snap("back");

    tour.Arrive("DANStageSettlementScene", 90);
    tour.Wait(2);
    tour.Snap("settlement");
    tour.Until(MatchIs(GameState::Over), "there is no podium", 60);
    tour.Wait(1);
    tour.Snap("podium");
    tour.Tap("Again");
    tour.Arrive("DANMatchView", 30);
    tour.Until([] { return bool(DANGameMain::Instance()->gamemodel); }, "no other match", 30);
    tour.Snap("again");
    tour.Tap("Leave");
    tour.Arrive("UIHome11", 30);
    EnterRoom(tour, "greenhouse");
    tour.Snap("elsewhere");
    LeaveRoom(tour);
}
