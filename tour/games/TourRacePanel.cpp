// The tour tries the obstacle race's panel for testers, and its page that shows the user's own reward.
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/pages/SugarPersonRewardPanel.h"
#include "games/race/pages/SugarRobotPanel.h"
#include "games/race/robots/SugarRobotManager.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Opens the testers' panel once there is a racer, and taps through its buttons while the race goes
// on. It checks that a robot added late doesn't stay and that the finish can be reached from the
// panel. The reward page is then shown directly, with a made-up text, and its button leads home.
void TourRacePanel(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=4");
    GoTo(tour, "obstacle-race");
    tour.Until([] { return bool(SugarGame::Racer()); }, "nobody has a racer", 60);
    SugarRobotPanel::Open();
    tour.Arrive("jishi", 60);
    tour.Wait(1);
    tour.Picture("panel");
    auto robots = [] { return SugarRobotManager::Instance()->RobotList().size(); };
    const auto before = robots();
    tour.Tap("AddRobotBtn");
    tour.Wait(2);
    // The robot has had 2 seconds to go again, so the number must be what it was before the tap.
    tour.Expect(robots() == before, "who comes too late stays");

    tour.Tap("StartRecordBtn");
    tour.Tap("HuatiBtn");
    tour.Wait(0.5);
    tour.Picture("slides");
    tour.Tap("RestoreBtn");
    tour.Tap("DeathBtn");
    tour.Wait(1);
    tour.Tap("EndRecordBtn");
    tour.Tap("PlayRecordBtn");
    tour.Tap("FastPassBtn");
    auto self = SugarGame::Running()->GameInfo->GetSelf();
    tour.Until([=] { return self->HasCrossed(1); }, "the finish doesn't count");
    // Open is called while the panel is there, and this second call has to close it.
    SugarRobotPanel::Open();
    tour.Until([] { return !Node::FindInWorld("SugarRobotPanel"); }, "the panel stays");

    // The page is still hidden, and would not be found without Inactive::Include.
    Node::FindBehaviour<SugarPersonRewardPanel>(Inactive::Include)->Show("+60");
    tour.Wait(3);
    tour.Picture("reward");
    tour.Tap("BackBtn");
    tour.Arrive("UIHome11", 30);
    MakeTrouble("games", "");
}
