// Whoever leaves the obstacle race, also while a course loads, finds home, the next room and the next race as usual.
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "games/race/flow/SugarGameMap.h"
#include "tests/games/race/WholeRace.h"

namespace {

class RaceLeavingTest : public WholeRace {
protected:
    static void LeaveWhileItLoads() {
        AwaitNode("UISugarLoad");
        Run(0.5);
        auto tapped = engine::Touch::Tap(Node::FindInWorld("UISugarLoad")->Find("Leave"));
        EXPECT_TRUE(tapped) << tapped.error();
        ExpectHome();
    }
    static void ExpectHome() {
        AwaitNode("UIMain");
        EXPECT_FALSE(SugarGame::Running());
        EXPECT_FALSE(Node::FindInWorld("UISugar"));
        Enter("moon-garden");
        ExpectUsual("after the race");
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
};

} // namespace

TEST_F(RaceLeavingTest, LeavesNothingBehind) {
    EnterRace();
    LeaveWhileItLoads();

    server->Make("rooms/MPrepareRequest", "lose=1&times=1"); // it is asked again
    server->Make("rooms/MStageCrossRequest", "lose=1&times=1");
    EnterRace();
    AwaitStage(1);
    auto race = SugarGame::Running();
    Vector3 finish = race->GameMap->EndPoint->ThisNode().Position();
    Node& racer = SugarGame::Racer()->ThisNode();
    racer.SetPosition(finish + Vector3{0, 0.2f, -3.1f}); // just touches it
    Await([&] { return race->GameInfo->GetSelf()->HasCrossed(1); });
    EXPECT_GT(racer.Position().z, finish.z - 2.6f) << "and gets in";
    Await([&] { return race->loadingScene; });
    LeaveWhileItLoads();

    EnterRace();
    AwaitStage(1);
    HomeController::GetInstance()->BackHome();
    ExpectHome();
}

TEST_F(RaceLeavingTest, ALostLinkBeforeTheStartCostsNothing) {
    EnterRace();
    Await([] { return bool(SugarGame::Racer()); });
    server->Make("rooms/" + OwnId(), "break=1&times=1");
    AwaitStage(1);
    EXPECT_TRUE(SugarGame::Running()->GameInfo->GetSelf());
}
