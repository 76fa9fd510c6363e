// How somebody runs a course is recorded, and robots run it in the same way.
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/race/flow/SugarGameMap.h"
#include "games/race/robots/RobotPlayRecordManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tests/games/race/WholeRace.h"

namespace {

// Enters a whole race, waits for stage 1 and compares what happens to the user's racer with what
// happens to a robot among the other users. One test records the racer's run and has the robot
// repeat it; the other puts both on the finish by hand, first while the course counts as loading
// and then when it doesn't.
class RaceRunTest : public WholeRace {
protected:
    static Vector3 Place() { return SugarGame::Racer()->ThisNode().Position(); }
};

} // namespace

TEST_F(RaceRunTest, ARobotRunsAsTheUserDid) {
    EnterRace();
    AwaitStage(1);
    auto race = SugarGame::Running();
    auto racer = SugarGame::Racer();
    auto robot = AiController::GetInstance()->GetAi(race->GameInfo->GetUser(2u)->UserId);
    ASSERT_TRUE(robot);
    racer->StartRecordAction();
    // Standing still for half a second at both ends keeps the start and the end in the record,
    // although two places in three are dropped.
    Run(0.5); // one place is kept in three
    const Vector3 start = Place();
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Await([&] { return Vector3::Distance(Place(), start) > 4; });
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    Run(0.5);
    const Vector3 end = Place();
    racer->EndRecordAction();
    racer->PlayRecordAction();
    auto isAt = [&](Vector3 place) {
        return Vector3::Distance(robot->ThisNode().Position(), place) < 0.7f;
    };
    Await([&] { return isAt(start); });
    Await([&] { return isAt(end); });

    racer->PlayRecordAction();
    Await([&] { return isAt(start); });
    // One frame of 5 seconds stands for the sleep: the robot has to be where the run is by then,
    // not 5 seconds behind.
    engine::RunFrame(5);
    Run(0.8);
    EXPECT_TRUE(isAt(end)) << "it waits for a phone that sleeps";

    auto ann = Create<Guest>(server->Api(), "Ann");
    // The list may fill late, so Ann asks again until it has an entry.
    Await([&] {
        return ann->Ask("room/roomAiList", {{"room_id", "race-clouds"}})["ai_list"].Size() > 0;
    });
}

// Its finish may stand where the last one was, and the server runs the stage already.
TEST_F(RaceRunTest, NobodyIsThroughACourseThatStillLoads) {
    EnterRace();
    AwaitStage(1);
    auto race = SugarGame::Running();
    const std::string robotId = race->GameInfo->GetUser(2u)->UserId;
    auto robot = AiController::GetInstance()->GetAi(robotId);
    ASSERT_TRUE(robot);
    RobotPlayRecordManager::Instance()->ClearAll(); // it waits
    auto putTo = [&](Vector3 place) {
        robot->PutTo(place, 0);
        PlayerController::GetInstance()->SetRolePosition(place);
    };
    auto isThrough = [&](const std::string& userId) {
        return race->GameInfo->GetUser(userId)->HasCrossed(1);
    };
    const Vector3 start = Place(), finish = race->GameMap->EndPoint->ThisNode().Position();
    // The flag alone stands for a course that loads; this test loads nothing.
    race->loadingScene = true;
    putTo(finish);
    Run(1);
    EXPECT_FALSE(isThrough(robotId));
    EXPECT_FALSE(isThrough(OwnId()));
    // Both leave the finish while the flag is still set, so that they enter it anew once crossings
    // count again.
    putTo(start);
    Run(0.3);
    race->loadingScene = false;
    putTo(finish);
    Await([&] { return isThrough(robotId) && isThrough(OwnId()); });
}
