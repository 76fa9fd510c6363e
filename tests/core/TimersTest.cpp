/*
 * Checks three ways to run code later: timers of the TimeManager, tasks of a GameTimer on a node,
 * and delayed calls of CommonCoroutine. Callbacks add words to a shared story while the tests run
 * frames of a fixed length, so the text shows what ran and in which order. The cases differ in
 * which clock counts, in who may stop or clear what, and in what happens after a failure.
 */
#include "core/timers/GameTimer.h"
#include "core/timers/TimeManager.h"
#include "core/world/CommonCoroutine.h"
#include "tests/World.h"

using brask::InGameTimer;
using brask::TimeManager;
using brask::utils::CommonCoroutine;

namespace {

class TimersTest : public World {
protected:
    // The manager has to sit on a node before the tests ask for its instance.
    TimersTest() { Create<Node>("Host")->Add<TimeManager>(); }
    // A timer that writes down what happens; each frame adds a tenth of a second.
    Shared<InGameTimer> Timer(float time, TIMER_WRAP_MODE mode = TIMER_WRAP_MODE::Default) {
        // The second argument chooses real time over game time.
        auto timer = TimeManager::Instance()->CreateTimer(time, true);
        return timer->SetWrapMode(mode)->RegisterCompleteCallback(
            [this](const Shared<InGameTimer>&) { story += "done "; });
    }
    std::string story;
};

} // namespace

TEST_F(TimersTest, RunsOnceAndStaysItsOwners) {
    auto timer = Timer(0.25f);
    timer->RegisterUpdateCallback([&](float left) { story += engine::ToFixed(left, 2) + " "; });
    timer->SetUpdateCallbackInterval(0.1f)->Start();
    Run(0.5, 0.1);
    // From 0.25 the frames leave 0.15, 0.05 and -0.05. The third one completes the timer, and the
    // completion is called before the last update.
    EXPECT_EQ(story, "0.15 0.05 done -0.05 ");
    story.clear();
    auto other = Timer(0.25f);
    other->Start();
    // This timer has already ended, so stopping it must not touch the one made after it.
    timer->Stop(); // its owner may stop it at any time
    Run(0.5, 0.1);
    EXPECT_EQ(story, "done ");
}

TEST_F(TimersTest, LoopsPausesAndStops) {
    auto timer = Timer(0.15f, TIMER_WRAP_MODE::Loop);
    timer->Start();
    Run(0.4, 0.1); // what is too much of a frame is dropped, so it rings every second frame
    EXPECT_EQ(story, "done done ");
    // The second ring has just restarted the loop. The paused second adds nothing, and the two
    // frames after Resume() bring the third ring.
    timer->Pause();
    Run(1, 0.1);
    timer->Resume();
    Run(0.2, 0.1);
    EXPECT_EQ(story, "done done done ");
    timer->Stop();
    Run(1, 0.1);
    EXPECT_EQ(story, "done done done ");
}

TEST_F(TimersTest, CallbacksMayClearAllTimers) {
    Timer(0.1f)->Start();
    Timer(0.1f)
        ->RegisterCompleteCallback(
            [](const Shared<InGameTimer>&) { TimeManager::Instance()->ClearTimer(); })
        ->Start();
    Run(0.3, 0.1);
    EXPECT_EQ(story, "done ");
}

TEST_F(TimersTest, PolledTimersWaitForTheirOwner) {
    auto timer = TimeManager::Instance()->CreateLimitTimeShipTimer(0.1f);
    timer->RegisterCompleteCallback([&](const auto&) { story += "done "; })->Start();
    Run(0.5, 0.1);
    // A completed timer of this kind stays with the manager, so it can be started and ring again.
    // Once the completed ones are removed below, Start() has no effect any more.
    timer->Start(); // the timer is still there
    Run(0.5, 0.1);
    EXPECT_EQ(story, "done done ");
    TimeManager::Instance()->CheckAndRemoveCompletedLimitShipTimers();
    timer->Start();
    Run(0.5, 0.1);
    EXPECT_EQ(story, "done done ");
}

TEST_F(TimersTest, OnlyRealTimersGoOnWhileTheClientSleeps) {
    for (bool isReal : {false, true}) {
        const std::string name = isReal ? "real " : "game ";
        TimeManager::Instance()
            ->CreateTimer(15, isReal)
            ->RegisterCompleteCallback([=, this](const auto&) { story += name; })
            ->Start();
    }
    int ticks = 0;
    TimeManager::Instance()
        ->CreateTimer(60, true)
        ->SetUpdateCallbackInterval(0.1f)
        ->RegisterUpdateCallback([&](float) { ++ticks; })
        ->Start();
    // One frame of 20 seconds stands for the sleep. The real timer of 15 seconds rings, the one on
    // game time does not.
    engine::RunFrame(20);
    EXPECT_EQ(story, "real ");
    Run(1, 0.02);
    // One tick for the long frame and about ten for the second after it. Making up for the sleep
    // would add some 200.
    EXPECT_NEAR(ticks, 11, 2) << "what was missed isn't made up for";
}

TEST_F(TimersTest, GameTimerRunsTasksAtTheirTimes) {
    auto timer = Create<Node>("Tasks")->Add<GameTimer>();
    Callback<> tick = [&] { story += "tick "; };
    // First after 0.05 seconds, then every 0.1: within the 0.2 seconds that run below it ticks at
    // 0.05 and 0.15.
    int id = timer->RunOnce(tick, 0.05f, 0.1f);
    timer->RunOnce([&] { story += "once "; }, 0.05f, 0);
    // The same callback with the same delay is still waiting; another loop time doesn't make it a
    // different task.
    EXPECT_THROW(timer->RunOnce(tick, 0.05f, 0), Error);
    Run(0.2, 0.01);
    EXPECT_EQ(story, "tick once tick ");
    // A task is named by its id followed by its delay as text: an id of 3 gives "30.05".
    timer->RemoveTask(ToText(id) + "0.05");
    EXPECT_FALSE(timer->JudgeTask());
    Run(1, 0.01);
    EXPECT_EQ(story, "tick once tick ");
}

TEST_F(TimersTest, ATaskThatIsSetAnewRunsAtItsNewTimeOnly) {
    auto timer = Create<Node>("Tasks")->Add<GameTimer>();
    Callback<> tick = [&] { story += "tick "; };
    for (float loop : {0.0f, 0.05f}) {
        SCOPED_TRACE(loop);
        story.clear();
        const int id = timer->RunOnce(tick, 0.05f, loop);
        Run(0.03, 0.01);
        timer->RemoveTask(ToText(id) + "0.05");
        // Set anew at 0.03, the task is due at 0.08. Nothing may run at 0.05, the old time. By
        // 0.16, where the last run ends, the looping one has ticked at 0.08 and 0.13, the other
        // once.
        timer->RunOnce(tick, 0.05f, loop);
        Run(0.03, 0.01);
        EXPECT_EQ(story, "");
        Run(0.1, 0.01);
        EXPECT_EQ(story, loop > 0 ? "tick tick " : "tick ");
    }
}

TEST_F(TimersTest, TasksWaitWhileTheirNodeIsOff) {
    auto tasks = Create<Node>("Tasks");
    tasks->Add<GameTimer>()->RunOnce([&] { story += "tick "; }, 0.05f, 0);
    tasks->SetActive(false);
    Run(0.5, 0.01);
    EXPECT_EQ(story, "");
    tasks->SetActive(true);
    Run(0.1, 0.01);
    EXPECT_EQ(story, "tick ");
}

TEST_F(TimersTest, OneThatFailsStopsNoOther) {
    auto tasks = Create<Node>("Tasks")->Add<GameTimer>();
    // Both services get a call that fails at 0.1 and a good one at 0.3. The failure comes first,
    // so the good calls show that it stopped nothing.
    for (bool fails : {false, true}) {
        auto call = [this, fails] {
            if (fails)
                throw Error("oops");
            story += "done ";
        };
        TimeManager::Instance()
            ->CreateTimer(fails ? 0.1f : 0.3f, true)
            ->RegisterCompleteCallback([=](const auto&) { call(); })
            ->Start();
        tasks->RunOnce(call, fails ? 0.1f : 0.3f, 0);
    }
    ExpectError("oops");
    ExpectError("oops");
    Run(0.4);
    EXPECT_EQ(story, "done done ");
}

TEST_F(TimersTest, DelayedCallsFollowGameTime) {
    CommonCoroutine::Init();
    // Without a delay the call is made at once, before any frame has run.
    CommonCoroutine::DelayCall(0, [&] { story += "now "; });
    auto stopped = CommonCoroutine::DelayCall(0.1f, [&] { story += "never "; });
    CommonCoroutine::DelayCall(0.1f, [&] { story += "later "; });
    CommonCoroutine::FrameCall([&] { story += "end "; });
    CommonCoroutine::StopCoroutine(stopped);
    EXPECT_EQ(story, "now ");
    // With game time stopped, the call for the end of the frame still runs, while the delayed one
    // waits until the scale is 1 again.
    Clock::SetScale(0);
    Run(1, 0.1);
    EXPECT_EQ(story, "now end ");
    Clock::SetScale(1);
    Run(0.2, 0.1);
    EXPECT_EQ(story, "now end later ");
}
