// Countdowns that the others in a game have, too: they go on while the client sleeps, and before it has heard of them.
#include "config/account/MainAccountData.h"
#include "games/framework/StepTimer.h"
#include "net/Begun.h"
#include "net/ServerDay.h"
#include "tests/World.h"

namespace {

class CountdownsTest : public World {
protected:
    CountdownsTest() { Create<Node>("Host")->Add<brask::TimeManager>(); }
};

} // namespace

TEST_F(CountdownsTest, AVoteGoesOnWhileTheClientSleeps) {
    StepTimer vote;
    std::string shown;
    vote.CountDown(30, [&](int left) { shown += ToText(left) + " "; }, [&] { shown += "over"; });
    Run(2.5, 0.1);
    engine::RunFrame(20);
    Run(1, 0.02);
    EXPECT_EQ(shown, "30 29 28 8 7 ");
    engine::RunFrame(20);
    EXPECT_EQ(shown, "30 29 28 8 7 over");
}

TEST_F(CountdownsTest, AStepThatFollowsASleepHasItsOwnTime) {
    StepTimer step;
    std::string shown;
    auto follow = [&] {
        step.CountDown(2, [&](int left) { shown += ToText(left) + " "; }, [&] { shown += "over"; });
    };
    step.Start(3, follow);
    engine::RunFrame(20);
    Run(2.1, 0.02);
    EXPECT_EQ(shown, "2 1 over");
}

// Its messages wait in the link until the phone wakes, and are read in the frame that took all that time.
TEST_F(CountdownsTest, AVoteThatBeganInASleepHasWhatIsLeft) {
    constexpr long long now = 1'790'000'000;
    ServerDay::Hear(now);
    StepTimer vote;
    int shown = 0;
    bool isOver = false;
    auto read = [&] {
        if (vote.IsRunning() || isOver)
            return;
        vote.CountDown(
            int(Begun::StillLeft(15, now + 16)), [&](int left) { shown = left; },
            [&] { isOver = true; });
    };
    engine::OnStage(engine::Stage::FixedStep, Callback<>(read));
    engine::RunFrame(20);
    EXPECT_NEAR(shown, 11, 1);
    EXPECT_FALSE(isOver);
    Run(8, 0.1);
    EXPECT_NEAR(shown, 3, 1);
    Run(4.5, 0.1);
    EXPECT_TRUE(isOver);
}

TEST_F(CountdownsTest, WhoeverComesLateHasWhatIsLeft) {
    constexpr long long now = 1'790'000'000;
    auto account = MainAccountData::Instance() = Create<MainAccountData>();
    account->servertime = now + 600; // this clock is that of another server
    ServerDay::Hear(now);
    const std::tuple<long long, int, const char*> cases[] = {
        {now, 30, "just now"},
        {now - 12, 18, "in seconds"},
        {(now - 12) * 1000, 18, "in milliseconds"},
        {now - 40, 0, "it is over, and the next step not there yet"},
        {now + 5, 30, "their clocks differ"},
        {0, 30, "it isn't said"},
        {4711, 30, "since the server's start"},
    };
    for (const auto& [began, left, why] : cases)
        EXPECT_NEAR(Begun::At(began).Left(30), left, left == 18 ? 1 : 0) << why;
    auto vote = Begun::At(now - 12);
    engine::RunFrame(10);
    EXPECT_NEAR(vote.Left(30), 8, 1);
}
