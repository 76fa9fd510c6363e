// How somebody runs a course is recorded, and robots run it in the same way.
#include "core/events/MessageTypes.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tests/games/race/WholeRace.h"

namespace {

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
    engine::RunFrame(5);
    Run(0.8);
    EXPECT_TRUE(isAt(end)) << "it waits for a phone that sleeps";

    auto ann = Create<Guest>(server->Api(), "Ann");
    Await([&] {
        return ann->Ask("room/roomAiList", {{"room_id", "race-clouds"}})["ai_list"].Size() > 0;
    });
}
