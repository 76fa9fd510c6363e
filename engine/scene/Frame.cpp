/*
 * Runs one frame from start to end and keeps the lists of work that other systems hang on its
 * stages. RunFrame moves the clock first, then walks the stages in their order, with the fixed
 * steps in a loop of their own. Errors thrown by a stage's work are caught and logged one by one,
 * so the rest still runs. The Tell functions pass news of the app to running behaviours, apart
 * from the stages.
 */
#include "engine/scene/Frame.h"

#include "engine/base/Ending.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/scene/ClockState.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneTree.h"
#include "engine/scene/Schedule.h"
#include "engine/scene/TweenRunner.h"

namespace engine {

namespace {

using Work = std::vector<Callback<>>;

Work& WorkOf(Stage stage) {
    // Indexed by stage, so End has to stay the last of the enum.
    static PerWorld<std::array<Work, int(Stage::End) + 1>> work;
    return (*work)[int(stage)];
}

void RunStage(Stage stage) {
    // What is added from here on waits for the next time.
    std::size_t count = WorkOf(stage).size();
    for (std::size_t i = 0; i < std::min(count, WorkOf(stage).size()); ++i) {
        // A copy, since the work may call OnStage, which can move the list's memory, or OffStage,
        // which may clear its own entry while it runs.
        Callback<> work = WorkOf(stage)[i];
        try {
            work();
        } catch (...) {
            LogCaught("the work of a stage");
        }
    }
    std::erase_if(WorkOf(stage), [](const Callback<>& work) { return !work.IsAlive(); });
}

bool isInFrame = false;

struct InFrame {
    InFrame() {
        // When this throws, the destructor doesn't run, so the outer frame keeps its mark.
        if (std::exchange(isInFrame, true))
            throw Error("a frame can't run inside a frame");
    }
    ~InFrame() { isInFrame = false; }
    KeepMemory keep;
};

} // namespace

void RunFrame(double seconds, const std::function<bool()>& draws) {
    InFrame inFrame;
    Clock::Get().Begin(seconds);
    MainThread::Drain();
    RunStage(Stage::Input);

    double frameTime = Clock::Get().frameTime;
    // At now = 0.05 with no steps taken yet, those for 0.02 and 0.04 run and the last 0.01 waits
    // for a later frame. While they run, FrameTime() is 0.02; the frame's own length is put back
    // after them.
    while (Clock::Get().IsStepDue()) {
        ++Clock::Get().fixedSteps;
        Clock::Get().frameTime = 0.02;
        Schedule::FixedStep();
        RunStage(Stage::FixedStep);
        RoutineRunner::AfterFixedStep();
    }
    Clock::Get().frameTime = frameTime;

    Schedule::PerFrame();
    RoutineRunner::AfterPerFrame();
    TweenRunner::Run();
    RunStage(Stage::PerFrame);
    RunStage(Stage::Animation);
    RunStage(Stage::Kinematics);
    Schedule::LateFrame();
    RunStage(Stage::Late);
    DestroyPending();
    RunStage(Stage::Layout);
    if (!draws || draws())
        RunStage(Stage::Draw);
    RoutineRunner::AtEndOfFrame();
    RunStage(Stage::End);
    DestroyPending();
    SceneTree::StepLoads();
}

void OnStage(Stage stage, const Callback<>& work) { WorkOf(stage).push_back(work); }

void OffStage(Stage stage, const Callback<>& work) {
    for (Callback<>& there : WorkOf(stage)) // in the middle of the stage, perhaps
        if (there == work) {
            // Only cleared, not erased, because RunStage may be going through this list by index;
            // it drops dead entries after its loop.
            there = nullptr;
            return;
        }
}

// -- Errors ------------------------------------------------------------------------------------------

bool Guarded(std::string_view what, const std::function<void()>& body) {
    KeepMemory keep;
    try {
        body();
        return true;
    } catch (...) {
        LogCaught(what);
        return false;
    }
}

void LogCaught(std::string_view what) {
    std::string text(what);
    try {
        // Throws the current exception again to sort it by type; outside a catch block this would
        // end the program.
        throw;
    } catch (const EmptyReference& error) {
        if (IsEverythingEnding())
            return;
        text += ": " + std::string(error.what()) + " (" + error.Place() + ")";
    } catch (const Error& error) {
        text += ": " + std::string(error.what()) + " (" + error.Place() + ")";
    } catch (const std::exception& error) {
        text += ": " + std::string(error.what());
    } catch (...) {
        text += ": something was thrown";
    }
    Log::Error(text);
}

// -- The host ----------------------------------------------------------------------------------------

static void TellAll(const std::function<void(Behaviour&)>& tell) {
    // Collected first and checked again before each call, since a hearer may destroy others.
    std::vector<Ref<Behaviour>> hearers;
    VisitWorld(Inactive::Skip, [&](Behaviour& behaviour) {
        if (behaviour.IsRunning() && behaviour.GetType().Notifications() & Behaviour::HearsApp)
            hearers.emplace_back(&behaviour);
        return false;
    });
    for (const auto& behaviour : hearers)
        if (behaviour)
            tell(*behaviour);
}

void TellFocus(bool focused) {
    TellAll([&](Behaviour& hearer) {
        Schedule::Notify(hearer, "AppFocused", &Behaviour::AppFocused, focused);
    });
}

void TellPause(bool paused) {
    TellAll([&](Behaviour& hearer) {
        Schedule::Notify(hearer, "AppPaused", &Behaviour::AppPaused, paused);
    });
}

void TellQuit() {
    TellAll([](Behaviour& hearer) {
        Schedule::Notify(hearer, "AppQuitting", &Behaviour::AppQuitting);
    });
}

} // namespace engine
