// The race at servers that say less than ours, say it late, and refuse whoever asks twice.
#include "engine/input/Touch.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/results/SugarPodium.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/sugarman.pb.h"
#include "tests/games/race/WholeRace.h"

namespace {

class RaceServersTest : public WholeRace {
protected:
    void MoveToAStrangeServer() {
        server = std::make_unique<LocalServer>(std::vector<std::string>{"--manners", "strange"});
        KillAndStart();
        server->Make("games", "rate=4");
    }
    static SugarGame& Race() { return *SugarGame::Running(); }
    static bool Runs(unsigned stage) {
        auto race = SugarGame::Running();
        return race && race->GameInfo->Round == stage && race->GameInfo->CurStage() &&
               !race->loadingScene && Node::FindInWorld("jishi");
    }
    static std::size_t Signs() { // over those who aren't through
        std::size_t signs = 0;
        for (const auto& podium : Node::FindBehaviours<SugarPodium>())
            for (Node* child : podium->ThisNode().Children())
                signs += child->IsActive() && child->Name().starts_with("ban");
        return signs;
    }
};

} // namespace

TEST_F(RaceServersTest, OneRunsOnWhateverTheServerLeavesOut) {
    MoveToAStrangeServer();
    EnterRace();
    AwaitStage(1);
    Run(1);
    int robots = 0; // that have no run of this course
    for (const auto& user : Race().GameInfo->Users)
        if (auto robot = AiController::GetInstance()->GetAi(user->UserId);
            robot && user->Sit % 2 == 0) {
            ++robots;
            EXPECT_LT(Vector3::Distance(robot->ThisNode().Position(), Race().GetSitPos(user->Sit)),
                      0.5f)
                << user->Sit;
        }
    EXPECT_GT(robots, 0);

    std::size_t out = 0;
    Callback<Protos::MStageFinishPush> ended = [&](const Protos::MStageFinishPush& push) {
        out = push.StageUsers.size() - push.StageCrossUsers.size();
    };
    Watcher::On(SugarGameEvent::StageEnd, ended);
    server->Make("rooms/MStageCrossRequest", "lose=1&times=1"); // but everybody is told
    Watcher::Dispatch(SugarGameEvent::PlayerEnd);
    Await([] { return Race().GameInfo->GetSelf()->HasCrossed(1); });
    Await([] { return Signs() > 0; });
    EXPECT_EQ(Signs(), out);
    Watcher::Off(SugarGameEvent::StageEnd, ended);
    server->Make("room/roomScene", "delay=2&times=1");
    Await([] { return Race().loadingScene; });
    Run(0.2);
    auto page = Node::FindInWorld("UISugarLoad");
    EXPECT_TRUE(page && engine::Touch::CanReach(page->Find("Leave"))) << "nobody can leave";
    Await([] { return Runs(2); });

    RoomSync::GetInstance()->Reconnection(); // as each new login does
    Run(3);
    ASSERT_TRUE(SugarGame::Running());
    EXPECT_TRUE(Runs(2));
    EXPECT_EQ(Race().GameInfo->CurSceneIndex, 1);
}

// The client asked for a seat twice, as the first answer took so long, and the race has begun before the second answer.
TEST_F(RaceServersTest, ALateRefusalThrowsNobodyOut) {
    server->Make("games", "rate=16");
    server->Make("rooms/MPrepareRequest", "delay=4&times=2");
    EnterRace();
    AwaitStage(1);
    Run(6);
    EXPECT_TRUE(SugarGame::Running());
}
