// Juno and Milo paint the same floor, and see the same one at its end. Then Milo's link breaks: he is home, and as quick on his
// feet as ever, while Juno plays on.
#include "games/stage/kinds/DANGameStage_TuYa.h"
#include "room/RoomSync.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"
#include "tour/games/MatchState.h"

using DANGame::DANGameMain;
using Mox_HL::GameState;

void TourMatchOfTwo(Tour& tour) {
    Two two(tour, "playground");
    LeaveRoom(tour);
    BeforeOthers(two, "come", "", [&] { GoTo(tour, "party-short"); });
    two.Expect("the match begins", MatchIs(GameState::Playing), 90);
    auto stage = DANGameMain::Instance()->mstage.As<Mox_HL::DANGameStage_TuYa>();
    for (float way : {1.f, 0.f, -1.f, 0.5f}) {
        Go(two.isFirst ? way : -way, 0.7f);
        two.Live(1.5);
    }
    Go(0, 0);
    tour.Snap("painted");
    two.Expect("the stage ends", Arrives("DANStageSettlementScene"), 90);
    two.Meet(Format("{0} to {1}", stage->curredscroe(), stage->curbluescroe()));
    two.Live(2);
    tour.Snap("winners");

    if (!two.isFirst) {
        RoomSync::GetInstance()->Reconnection(); // what every new login does
        two.Expect("he is home", Arrives("UIHome11"));
        EnterRoom(tour, "greenhouse");
        WalkElsewhere(tour, [&](double seconds) { two.Live(seconds); });
    }
    two.Meet("he is out");
    tour.Expect(two.isFirst == bool(DANGameMain::Instance()), "the wrong one plays on");
    two.isFirst ? DANGameMain::Instance()->GameQuit() : LeaveRoom(tour);
    two.Live(2);
}
