/*
 * Checks the order of work within a frame, how game time follows real time, and how stage
 * callbacks and notices from the host are delivered. Actors, routines, tweens and stage callbacks
 * write into one story for the file, which the fixture empties before each test. The test of the
 * order puts something into every stage, runs one frame and compares the whole story; the others
 * count calls or read the clock.
 */
#include "engine/scene/Frame.h"
#include "engine/base/MainThread.h"
#include "engine/base/Type.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "engine/scene/Tween.h"
#include "tests/World.h"

using namespace engine;

namespace {

std::vector<std::string> story;
void Tell(std::string_view what) { story.emplace_back(what); }

class Actor : public Behaviour {
    DESCRIBED(Actor)
    void FirstRun() override { Tell("first run"); }
    // During a fixed step FrameTime is the length of the step, not of the frame; the story shows
    // 0.02 here and 0.05 in PerFrame.
    void FixedStep() override { Tell(Format("fixed step of {0}", Clock::FrameTime())); }
    void PerFrame() override { Tell(Format("frame of {0}", Clock::FrameTime())); }
    void LateFrame() override { Tell("late"); }
    void AppFocused(bool focused) override { Tell(focused ? "focused" : "unfocused"); }
    void AppPaused(bool paused) override { Tell(paused ? "paused" : "resumed"); }
    void AppQuitting() override { Tell("quitting"); }

    // Takes its parameters by value, as a coroutine outlives the call that starts it and
    // references to temporaries would dangle.
    Routine IEWaits(Wait wait, std::string what) {
        co_await std::move(wait);
        Tell(what);
    }
};
DESCRIBE(Actor, Behaviour)

class Guest : public Behaviour {
    DESCRIBED(Guest)
    void Destroyed() override { Tell("destroyed"); }
};
DESCRIBE(Guest, Behaviour)

class FrameTest : public World {
protected:
    FrameTest() { story.clear(); }
};

TEST_F(FrameTest, HasItsOrder) {
    // The index is cast to a Stage, so the names have to stand in the order of its values.
    const char* names[] = {"Input", "FixedStep", "PerFrame", "Animation", "Kinematics",
                           "Late",  "Layout",    "Draw",     "End"};
    // Added from last to first, so that the order in the story can't come from the order of
    // adding.
    for (int stage = 8; stage >= 0; --stage)
        OnStage(Stage(stage), [name = names[stage]] { Tell(name); });
    auto actor = Create<Node>("actor")->Add<Actor>();
    actor->StartRoutine(actor->IEWaits(NextFrame(), "routine"));
    actor->StartRoutine(actor->IEWaits(EndOfFrame(), "routine at the end"));
    actor->StartRoutine(actor->IEWaits(NextFixedStep(), "routine after the step"));
    StartTween(actor, 1, [](float) { Tell("tween"); });
    MainThread::Post([] { Tell("completion"); });
    // Destroy waits for its place in the frame, which is after Late and before Layout.
    Destroy(Create<Node>("guest")->Add<Guest>());

    // Holds two fixed steps of 0.02 and leaves 0.01 over. The routine that waits for a step goes
    // on after the first of them.
    RunFrame(0.05);
    EXPECT_EQ(
        Join(story, ", "),
        "completion, Input, first run, fixed step of 0.02, FixedStep, routine after the step, "
        "fixed step of 0.02, FixedStep, frame of 0.05, routine, tween, PerFrame, Animation, "
        "Kinematics, late, Late, destroyed, Layout, Draw, routine at the end, End");
}

TEST_F(FrameTest, KeepsGameTime) {
    int steps = 0;
    OnStage(Stage::FixedStep, [&] { ++steps; });
    Run(1, 1.0 / 60);
    // One second in steps of 0.02.
    EXPECT_EQ(steps, 50);
    EXPECT_EQ(Clock::FrameCount(), 60);

    Clock::SetScale(0.5f);
    // At half speed 0.2 real seconds are 0.1 of game time, or five more steps.
    RunFrame(0.2);
    EXPECT_FLOAT_EQ(Clock::FrameTime(), 0.1f);
    EXPECT_FLOAT_EQ(Clock::RealFrameTime(), 0.2f);
    EXPECT_NEAR(Clock::Now(), 1.1, 1e-6);
    EXPECT_NEAR(Clock::SinceStart(), 1.2, 1e-6);
    EXPECT_EQ(steps, 55);

    Clock::SetScale(1);
    RunFrame(60); // a hold-up, which the game doesn't make up for
    // Of the 60 seconds a third of one counts as game time, while SinceStart takes them all.
    EXPECT_NEAR(Clock::Now(), 1.1 + 1.0 / 3, 1e-6);
    EXPECT_NEAR(Clock::SinceStart(), 61.2, 1e-6);
}

TEST_F(FrameTest, StageWorkComesAndGoes) {
    auto actor = Create<Node>("actor")->Add<Actor>();
    int calls = 0;
    // Bound to the actor, so it ends with it and needs no OffStage.
    OnStage(Stage::Late, {actor.Get(), [&] { ++calls; }});
    // Stands between the two that count, which shows that an error doesn't keep the later ones
    // from running.
    OnStage(Stage::Late, [] { throw Error("out of paint"); });
    // Kept in a variable because OffStage needs the same callback to find what to remove.
    Callback<> count([&] { ++calls; });
    OnStage(Stage::Late, count);
    ExpectError("out of paint");
    RunFrame(0.01);
    EXPECT_EQ(calls, 2);
    OffStage(Stage::Late, count);
    ExpectError("out of paint");
    RunFrame(0.01);
    EXPECT_EQ(calls, 3);
    DestroyNow(actor);
    ExpectError("out of paint");
    RunFrame(0.01);
    EXPECT_EQ(calls, 3);
}

TEST_F(FrameTest, TellsOfTheHost) {
    Create<Node>("actor")->Add<Actor>();
    auto idle = Create<Node>("idle");
    idle->Add<Actor>();
    // An inactive node isn't told, so each notice is in the story once and not twice.
    idle->SetActive(false);
    TellFocus(false);
    TellPause(true);
    TellPause(false);
    TellQuit();
    EXPECT_EQ(story, (std::vector<std::string>{"unfocused", "paused", "resumed", "quitting"}));
}

} // namespace
