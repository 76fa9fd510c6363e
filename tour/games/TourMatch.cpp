// The tour through a match: the people of the server fill the seats, a floor is painted, and three of them stand on the
// podium.
#include "core/events/MessageTypes.h"
#include "games/module/MoxGameStateManager.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/kinds/DANGameStage_TuYa.h"
#include "player/PlayerController.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

using DANGame::DANGameMain;
using Mox_HL::GameState;

static GameState Now() {
    auto match = DANGameMain::Instance();
    return match && match->GetStateManager() ? match->GetStateManager()->StateAskedFor()
                                             : GameState::None;
}
static auto Is(GameState state) {
    return [=] { return Now() == state; };
}

void TourMatch(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "party-paint");
    tour.Arrive("DANMatchView");
    tour.Wait(2);
    tour.Picture("waiting");
    tour.Arrive("DANLoadSceneView", 40);
    tour.Wait(1.5);
    tour.Picture("which");
    tour.Until(Is(GameState::Start), "nobody is ready for the stage", 60);
    tour.Wait(1);
    tour.Picture("film");
    tour.Arrive("DANGameView", 30);
    tour.Picture("three");
    tour.Until(Is(GameState::Playing), "the stage doesn't begin", 30);

    auto stage = DANGameMain::Instance()->mstage.As<Mox_HL::DANGameStage_TuYa>();
    int before = stage->curredscroe() + stage->curbluescroe();
    for (auto [x, y] : {std::pair(0.f, 1.f), {0.7f, 0.7f}, {-1.f, 0.f}}) {
        Watcher::Dispatch(MessageTypes::movehandle, x, y);
        tour.Wait(1.2);
    }
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    tour.Picture("painting");
    tour.Expect(stage->curredscroe() + stage->curbluescroe() > before, "nobody paints anything");

    StandAt({0, 0.5f, 30}, 0); // beside the floor
    tour.Until([] { return OwnPlayer()->ThisNode().Position().z < 12; }, "nobody comes back");
    tour.Wait(0.3);
    tour.Picture("back");

    tour.Arrive("DANStageSettlementScene", 90);
    tour.Wait(2);
    tour.Picture("settlement");
    tour.Until(Is(GameState::Over), "there is no podium", 60);
    tour.Wait(1);
    tour.Picture("podium");
    tour.Tap("Again");
    tour.Arrive("DANMatchView", 30);
    tour.Until([] { return bool(DANGameMain::Instance()->gamemodel); }, "no other match", 30);
    tour.Picture("again");
    tour.Tap("Leave");
    tour.Arrive("UIHome11", 30);
    EnterRoom(tour, "greenhouse");
    tour.Picture("elsewhere");
    LeaveRoom(tour);
}
