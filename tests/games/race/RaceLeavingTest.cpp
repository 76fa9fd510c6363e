// Whoever leaves the obstacle race, also while a course loads, finds home, the next room and the next race as usual.
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/race/flow/SugarGameMap.h"
#include "games/race/pages/CountDown.h"
#include "net/socket/Networker.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/sugarman.pb.h"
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
    // As the server would tell it who comes back: the second course is run.
    static Shared<Protos::RoomInfo> LaterOn(unsigned left) {
        auto race = SugarGame::Running();
        auto room = Create<Protos::RoomInfo>(*race->RoomInfo);
        auto& now = room->SugarMan.Make();
        now.Status = 1;
        now.Round = 2;
        now.Users.clear();
        for (const auto& user : race->GameInfo->Users) {
            auto& one = now.Users.emplace_back();
            one.UserId = user->UserId;
            one.Sit = user->Sit;
        }
        now.Stage.Make().StageIndex = 2;
        now.Stage->StageStatus = 1;
        now.Stage->StageLeftTime = left;
        now.Stage->StageCrossUsers.clear();
        return room;
    }
    static void ExpectHome() {
        AwaitNode("UIMain");
        EXPECT_FALSE(SugarGame::Running());
        EXPECT_FALSE(Node::FindInWorld("UISugar"));
        EXPECT_FALSE(Node::FindInWorld("RefreshSceneNode")); // others look for theirs by that name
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

    server->Make("rooms/MPrepareRequest", "lose=1&times=1"); // the client asks again
    server->Make("rooms/MStageCrossRequest", "lose=1&times=1");
    EnterRace();
    AwaitStage(1);
    auto race = SugarGame::Running();
    Vector3 finish = race->GameMap->EndPoint->ThisNode().Position();
    Node& racer = SugarGame::Racer()->ThisNode();
    racer.SetPosition(finish + Vector3{0, 0.2f, -3.1f}); // the racer just touches the finish
    Await([&] { return race->GameInfo->GetSelf()->HasCrossed(1); });
    EXPECT_GT(racer.Position().z, finish.z - 2.6f) << "and gets in";
    Await([&] { return race->loadingScene; });
    LeaveWhileItLoads();

    EnterRace();
    AwaitStage(1);
    HomeController::GetInstance()->BackHome();
    ExpectHome();
}

// Who still looks at the last race's result isn't in this one, nor is who was too slow.
TEST_F(RaceLeavingTest, OnlyRacersStandOnTheCourse) {
    auto mia = Create<Guest>(server->Api(), "Mia");
    mia->Enter("obstacle-race");
    Await([&] { return mia->isIn; });
    EnterRace();
    AwaitNode("ReadyPerson");
    auto hers = [&] { return AiController::GetInstance()->GetAi(mia->id); };
    Await([&] { return bool(hers()); });
    EXPECT_FALSE(hers()->ThisNode().IsActive());
    Protos::MPrepareRequest request;
    request.Ready = true;
    mia->Send(Network::Opcode::MPrepareRequest, request);
    Await([&] { return hers()->ThisNode().IsActive(); });

    AwaitStage(1);
    SugarGame::Racer()->ThisNode().SetPosition(
        SugarGame::Running()->GameMap->EndPoint->ThisNode().Position());
    AwaitStage(2);
    ASSERT_TRUE(hers());
    EXPECT_FALSE(hers()->ThisNode().IsActive());
}

// The others run the second course already as the user comes back.
TEST_F(RaceLeavingTest, WhoComesBackSeesTheTimeThatIsLeft) {
    EnterRace();
    AwaitStage(1);
    server->Make("games", "break=1"); // its time stands still
    auto race = SugarGame::Running();
    race->RestoreGame(LaterOn(100));
    Await([&] { return !race->loadingScene && race->GameInfo->CurSceneIndex == 1; });
    Ref<CountDown> count;
    Await([&] {
        count = Node::FindBehaviour<CountDown>();
        return count && count->IsRunning();
    });
    auto left = [&] { return count->ThisNode().GetBelow<engine::Label>()->Text(); };
    // The others' clocks began at "Go", three seconds after the server's.
    EXPECT_LE(left(), "01:43");
    EXPECT_GT(left(), "01:10");
    race->RestoreGame(LaterOn(20)); // somebody was through meanwhile
    EXPECT_EQ(left(), "00:20");
}

// Servers may count from their push, three seconds before that.
TEST_F(RaceLeavingTest, ALostLinkLeavesTheClockAsItRunsForAllSinceGo) {
    EnterRace();
    AwaitStage(1);
    server->Make("games", "break=1");
    Ref<CountDown> count;
    Await([&] {
        count = Node::FindBehaviour<CountDown>();
        return count && count->IsRunning();
    });
    auto shown = [&] { return count->ThisNode().GetBelow<engine::Label>()->Text(); };
    const std::string before = shown();
    auto race = SugarGame::Running();
    auto now = LaterOn(unsigned(race->GameInfo->StageBegan.Left(SugarGameData::StageLasts)));
    now->SugarMan->Round = now->SugarMan->Stage->StageIndex = 1;
    race->RestoreGame(now);
    EXPECT_EQ(shown(), before);
}

// What the server has told meanwhile may be old.
TEST_F(RaceLeavingTest, AStartThatWaitedForTheWakingPhoneHasTheTimeThatIsLeft) {
    server->Make("rooms/RoomRestoreRequest", "lose=1");
    for (bool hasRecord : {true, false}) {
        EnterRace();
        Await([] { return bool(SugarGame::Racer()); });
        server->Make("games", "break=1");
        auto race = SugarGame::Running();
        engine::RunFrame(3);
        for (int i = 0; i < 3 && hasRecord; ++i) // it may come long after the phone woke
            engine::RunFrame(1.5);
        Protos::MStageStartPush start;
        start.StageIndex = 1;
        race->StageStart(start);
        EXPECT_EQ(race->GameInfo->Round, 0u);
        auto now = LaterOn(200);
        now->SugarMan->Round = now->SugarMan->Stage->StageIndex = 1;
        if (hasRecord)
            race->RestoreGame(now);
        Await([&] { return race->GameInfo->Round == 1; });
        EXPECT_NEAR(race->GameInfo->StageBegan.Since(), hasRecord ? 104 : 0, 3);
        server->Make("games", "");
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}

TEST_F(RaceLeavingTest, WithoutThatTimeTheStageBeganAsTheLinkWasLost) {
    EnterRace();
    AwaitStage(1);
    server->Make("games", "break=1");
    server->Make("rooms/" + OwnId(), "break=1");
    Await([] { return !Networker::GetInstance()->HasLink(); });
    ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
    auto race = SugarGame::Running();
    race->RestoreGame(LaterOn(0));
    EXPECT_GE(race->GameInfo->StageBegan.Since(), 1);
}

TEST_F(RaceLeavingTest, ALostLinkBeforeTheStartCostsNothing) {
    EnterRace();
    Await([] { return bool(SugarGame::Racer()); });
    server->Make("rooms/" + OwnId(), "break=1&times=1");
    AwaitStage(1);
    EXPECT_TRUE(SugarGame::Running()->GameInfo->GetSelf());
}
