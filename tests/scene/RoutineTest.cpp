/*
 * Checks how coroutines owned by a behaviour start, wait, await each other, stop and pass on
 * errors. Worker's routines write their progress into done, and many of them keep a Local, so that
 * living tells how many begun bodies have not been torn down yet. The tests start such routines,
 * run the world for some frames and compare both. As living is shared by all tests, the fixture
 * destroys everything at the end of each one and expects a count of zero.
 */
#include "engine/scene/Routine.h"
#include "engine/base/Type.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resting.h"
#include "tests/World.h"

using namespace engine;

namespace {

int living = 0; // locals of routines
// A coroutine's locals live until it ends or is destroyed while it waits, so this counts both ways
// out. Don't copy one: the copy would be counted down but never up.
struct Local {
    Local() { ++living; }
    ~Local() { --living; }
};

class Worker : public Behaviour {
    DESCRIBED(Worker)
    std::string done;

    // The wait is taken by value because it has to live in the coroutine from its making until its
    // start, when the caller's own may be gone.
    Routine IEWait(Wait wait) {
        Local local;
        co_await std::move(wait);
        done += "waited ";
    }
    // It waits after the last number, too: with times = 3, "2" is written in the third step and
    // the routine ends only in the fourth.
    Routine IENamed(int times) {
        Local local;
        for (int i = 0; i < times; ++i) {
            done += std::to_string(i);
            co_await NextFrame();
        }
    }
    // The inner routine is either started on its own and awaited by its handle, or awaited
    // directly. Both ways must write "abcd" with the same timing.
    Routine IEOuter(bool apart) {
        Local local;
        done += "a";
        if (apart)
            co_await StartRoutine(IEInner());
        else
            co_await IEInner();
        done += "d";
    }
    Routine IEInner() {
        Local local;
        done += "b";
        co_await Seconds(0.1);
        done += "c";
    }
    Routine IENothing() {
        Local local;
        co_return;
    }
    Routine IELoops(int times) {
        for (int i = 0; i < times; ++i) {
            co_await IENothing();
            // Measured after each inner routine has finished. This one has no Local of its own, so
            // anything above 0 would be an inner one left behind.
            most = std::max(most, living);
        }
    }
    int most = 0;
    // Without late the error is thrown in the very first step, before anything was waited for;
    // with it, one frame later, when the routine is resumed.
    Routine IEFails(bool late) {
        if (late)
            co_await NextFrame();
        throw Error("no signal");
    }
    Routine IECatches(bool late) {
        try {
            co_await IEFails(late);
        } catch (const Error& error) {
            done = error.what();
        }
    }
    Routine IEPassesOn() {
        co_await IEFails(true);
        done = "never";
    }
    Routine IEStopsItself() {
        Local local;
        // Stopping doesn't cut off the step that is running: the body goes on to its next co_await
        // and is not resumed after it.
        StopAllRoutines();
        done = "still here";
        co_await NextFrame();
        done = "never";
    }
    Routine IEEndsItsNode() {
        Local local;
        DestroyNow(&ThisNode());
        // Writes to a member after the node has been destroyed, so the Worker's memory has to
        // outlast the running step.
        done = "still here";
        co_await NextFrame();
    }
};
// IENamed is listed here because it is started and stopped by its name as text.
DESCRIBE(Worker, Behaviour, METHODS(IENamed))

class Letter : public Record {
    DESCRIBED(Letter)
    Routine IEArrive(int* arrived) {
        // pages is read only after this wait, so the record must live as long as the routine does.
        co_await Seconds(0.1);
        *arrived += pages;
    }
    int pages = 3;
};
DESCRIBE(Letter, Record)

class RoutineTest : public World {
protected:
    // Runs after every test, so a coroutine that is never torn down fails the test that left it.
    ~RoutineTest() override {
        DestroyEverything();
        EXPECT_EQ(living, 0);
    }
    Ref<Node> node = Create<Node>("node");
    Ref<Worker> worker = node->Add<Worker>();
};

TEST_F(RoutineTest, WaitsAsLongAsItSays) {
    bool isReady = false;
    struct Case {
        const char* name;
        Wait wait;
        int frames; // of 0.1 s, at half speed
    };
    // A frame is 0.1 s of real time but, at half speed, 0.05 s of game time. So 0.5 s take 10
    // frames in game time and 5 in real time, while a wait of no length still takes one.
    const Case cases[] = {{"a frame", NextFrame(), 1},
                          {"game time", Seconds(0.5), 10},
                          {"no time", Seconds(0), 1},
                          {"real time", RealSeconds(0.5), 5},
                          {"the end of the frame", EndOfFrame(), 1},
                          {"a fixed step", NextFixedStep(), 1},
                          {"a condition", Until([&] { return isReady; }), 3}};
    Clock::SetScale(0.5f);
    for (const Case& one : cases) {
        worker->done.clear();
        auto routine = worker->StartRoutine(worker->IEWait(one.wait));
        int frames = 0;
        // done stays empty until the wait is over. The limit of 20 keeps a wait that never ends
        // from hanging the test.
        while (worker->done.empty() && frames < 20) {
            EXPECT_TRUE(routine.IsRunning());
            // Counts first and compares then, before the frame runs, so the condition holds in the
            // third frame.
            isReady = ++frames == 3;
            RunFrame(0.1);
        }
        EXPECT_EQ(frames, one.frames) << one.name;
        EXPECT_FALSE(routine.IsRunning());
    }
    Clock::SetScale(0);
    worker->done.clear();
    worker->StartRoutine(worker->IEWait(Seconds(0.1)));
    Run(1);
    EXPECT_EQ(worker->done, "") << "the game is held";
}

TEST_F(RoutineTest, BeginsInTheCallAndAwaitsOthers) {
    for (bool apart : {false, true}) {
        worker->done.clear();
        Routine made = worker->IEOuter(apart);
        // Calling the method only makes the routine; nothing of its body runs before StartRoutine,
        // which then goes on to the first real wait.
        EXPECT_EQ(worker->done, "");
        worker->StartRoutine(made);
        EXPECT_EQ(worker->done, "ab");
        Run(0.08);
        EXPECT_EQ(worker->done, "ab");
        // Brings the total to the 0.1 s that the inner routine waits for, so "c" and "d" must both
        // come now.
        Run(0.02);
        EXPECT_EQ(worker->done, "abcd") << "the outer one goes on in the same frame";
    }
}

TEST_F(RoutineTest, AwaitsInALoopWithoutGrowing) {
    // IENothing never waits, so all rounds finish inside StartRoutine. With so many of them, a
    // stack that grew with each await would be likely to overflow.
    auto routine = worker->StartRoutine(worker->IELoops(100'000));
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_EQ(worker->most, 0);
}

TEST_F(RoutineTest, StopsInEveryWay) {
    struct Case {
        const char* name;
        std::function<void(Routine)> stop;
    };
    // The functions capture the fixture by reference, so they act on the node and worker that each
    // round below puts in place.
    const Case cases[] = {
        {"by its handle", [&](Routine routine) { worker->StopRoutine(routine); }},
        {"by its name", [&](Routine) { worker->StopRoutine("IENamed"); }},
        {"with all of the behaviour", [&](Routine) { worker->StopAllRoutines(); }},
        {"with the node switched off", [&](Routine) { node->SetActive(false); }},
        {"with its behaviour", [&](Routine) { DestroyNow(worker); }},
        {"with its node", [&](Routine) { DestroyNow(node); }}};
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        for (bool byName : {false, true}) {
            // Made anew each round, as some of the ways destroy the worker or the node.
            node = Create<Node>("node");
            worker = node->Add<Worker>();
            auto routine = byName ? worker->StartRoutine("IENamed", 5)
                                  : worker->StartRoutine(worker->IENamed(5));
            worker->SetEnabled(false); // doesn't end routines
            RunFrame(0.02);
            // "0" was written by the start itself and "1" in the one frame since, although the
            // behaviour is disabled.
            EXPECT_EQ(worker->done, "01");
            EXPECT_TRUE(routine.IsRunning());
            one.stop(routine);
            EXPECT_FALSE(routine.IsRunning());
            // Checked before another frame runs: stopping has to destroy the locals within the
            // call.
            EXPECT_EQ(living, 0) << "its locals are gone";
            RunFrame(0.02);
            // After the last two ways the worker is gone and its reference tests false, so there
            // is no done to read.
            if (worker) {
                EXPECT_EQ(worker->done, "01");
            }
        }
    }
}

TEST_F(RoutineTest, RestsWhileItsNodeIsOffIfItMay) {
    auto resting = worker->StartRoutine(Resting(worker->IEInner()));
    auto ending = worker->StartRoutine(worker->IEInner());
    node->SetActive(false);
    EXPECT_FALSE(ending.IsRunning());
    // Started while the node is off, a resting routine is accepted but writes nothing until the
    // node is on again.
    auto late = worker->StartRoutine(Resting(worker->IENamed(3)));
    Run(1);
    EXPECT_TRUE(resting.IsRunning());
    EXPECT_EQ(worker->done, "bb");
    node->SetActive(true);
    Run(0.1);
    // The two b's come from the starts, "c" from resting and "012" from late. Had ending lived on,
    // there would be a second "c".
    EXPECT_EQ(worker->done, "bbc012");

    // The round that destroys the node has to be the last one, as the other needs it again.
    for (bool isWhole : {false, true}) {
        worker->StartRoutine(Resting(worker->IEInner()));
        node->SetActive(false);
        isWhole ? DestroyNow(node) : worker->StopAllRoutines();
        EXPECT_EQ(living, 0);
        if (!isWhole)
            node->SetActive(true);
    }
}

TEST_F(RoutineTest, StoppingEndsThoseThatAwaitIt) {
    auto inner = worker->StartRoutine(worker->IEInner());
    // The handle is passed as a parameter, which is kept in the coroutine. A capture would belong
    // to the lambda, which is gone after this statement.
    auto outer = worker->StartRoutine([](Routine other) -> Routine { co_await other; }(inner));
    auto whole = worker->StartRoutine(worker->IEOuter(false));
    // One for inner and two for whole, which is IEOuter with the IEInner it awaits. The lambda's
    // routine has no Local.
    EXPECT_EQ(living, 3);
    StopRoutine(inner);
    EXPECT_FALSE(outer.IsRunning());
    StopRoutine(whole);
    EXPECT_EQ(living, 0);
}

TEST_F(RoutineTest, MayEndItselfOrItsNode) {
    worker->StartRoutine(worker->IEStopsItself());
    EXPECT_EQ(worker->done, "still here");
    Run(0.1);
    EXPECT_EQ(worker->done, "still here");
    worker->StartRoutine(worker->IEEndsItsNode());
    EXPECT_FALSE(worker);
    EXPECT_EQ(living, 0);
}

TEST_F(RoutineTest, EndsWithTheObjectWhoseMethodItIs) {
    auto host = Create<Node>("host")->Add<Worker>();
    // The host runs the routine, but it is a method of worker, so the end of either one has to end
    // it.
    auto routine = host->StartRoutine(worker->IENamed(100));
    auto waiting = host->StartRoutine(worker->IEWait(Until([this] {
        EXPECT_TRUE(worker) << "its question is asked no more";
        return false;
    })));
    RunFrame(0.02);
    DestroyNow(worker);
    RunFrame(0.02);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_FALSE(waiting.IsRunning());

    int arrived = 0;
    // Nothing here keeps the letter after this statement; only the routine can hold it until its
    // pages are read.
    host->StartRoutine(Create<Letter>()->IEArrive(&arrived));
    Run(0.1);
    EXPECT_EQ(arrived, 3) << "it holds its record";
}

TEST_F(RoutineTest, ErrorsReachWhoAwaitsOrTheLog) {
    for (bool late : {false, true}) {
        worker->StartRoutine(worker->IECatches(late));
        RunFrame(0.02);
        // Reads done and empties it in one go, so the second round can't pass on the first one's
        // text.
        EXPECT_EQ(std::exchange(worker->done, ""), "no signal");
    }
    // The log names IEPassesOn, the routine that was started, and not IEFails, which threw.
    ExpectError("Worker::IEPassesOn: no signal (");
    auto routine = worker->StartRoutine(worker->IEPassesOn());
    RunFrame(0.02);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_EQ(worker->done, "");

    ExpectError("its node node is switched off");
    node->SetActive(false);
    // Unlike a resting routine, a plain one is refused while the node is off, and its handle tests
    // false.
    EXPECT_FALSE(worker->StartRoutine(worker->IEInner()));
}

} // namespace
