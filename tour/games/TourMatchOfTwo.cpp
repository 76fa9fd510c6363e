// Juno and Milo paint the same floor, and see the same one at its end. Then Milo's link breaks: he is home, and as quick on his
// feet as ever, while Juno plays on.
#include "core/events/MessageTypes.h"
#include "games/module/MoxGameStateManager.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/kinds/DANGameStage_TuYa.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"

using DANGame::DANGameMain;
using Mox_HL::GameState;

static bool Plays() {
    auto match = DANGameMain::Instance();
    return match && match->GetStateManager() &&
           match->GetStateManager()->StateAskedFor() == GameState::Playing;
}

void TourMatchOfTwo(Tour& tour) {
    Two two(tour, "playground");
    LeaveRoom(tour);
    BeforeOthers(two, "come", "", [&] { GoTo(tour, "party-short"); });
    two.Expect("the match begins", &Plays, 90);
    auto stage = DANGameMain::Instance()->mstage.As<Mox_HL::DANGameStage_TuYa>();
    for (float way : {1.f, 0.f, -1.f, 0.5f}) {
        Watcher::Dispatch(MessageTypes::movehandle, two.isFirst ? way : -way, 0.7f);
        two.Live(1.5);
    }
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    tour.Picture("painted");
    two.Expect(
        "the stage ends", [] { return bool(Node::FindInWorld("DANStageSettlementScene")); }, 90);
    two.Meet(Format("{0} to {1}", stage->curredscroe(), stage->curbluescroe()));
    two.Live(2);
    tour.Picture("winners");

    if (!two.isFirst) {
        RoomSync::GetInstance()->Reconnection(); // what every new login does
        two.Expect("he is home", [] { return bool(Node::FindInWorld("UIHome11")); });
        EnterRoom(tour, "greenhouse");
        Vector3 before = PlayerController::GetInstance()->GetRolePosition();
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        two.Live(1);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        tour.Expect((PlayerController::GetInstance()->GetRolePosition() - before).Length() > 1,
                    "he can't walk any more");
        tour.Picture("elsewhere");
    }
    two.Meet("he is out");
    tour.Expect(two.isFirst == bool(DANGameMain::Instance()), "the wrong one plays on");
    two.isFirst ? DANGameMain::Instance()->GameQuit() : LeaveRoom(tour);
    two.Live(2);
}
