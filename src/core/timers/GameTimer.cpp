/*
 * Files tasks by id in one map and lists their ids under the step when they are due in another.
 * While the routine runs, it turns frame time into steps, and each step runs the ids filed under
 * it. The routine ends when no task is left, and RunOnce starts it again.
 */
#include "core/timers/GameTimer.h"

#include "engine/scene/Frame.h"
#include "engine/scene/Resting.h"

DESCRIBE(GameTimer, Behaviour)

constexpr double StepSeconds = 0.01;

// At least one step, since the list for the current step has been taken out already: 0.25 seconds
// give 25 steps, 0.001 gives 1.
static long Steps(double seconds) { return std::max(1L, std::lround(seconds / StepSeconds)); }

void GameTimer::Created() { ScheduleStep(); }

int GameTimer::RunOnce(const Callback<>& act, float time, float loop) {
    int hash = act.Hash();
    // RemoveTask needs this whole text, so a caller has to add the delay's text to the returned
    // hash.
    std::string id = ToText(hash) + ToText(time);
    auto [place, isNew] = TaskId2Task.emplace(id, Task{act, loop > 0, loop});
    if (!isNew)
        throw Error("the timer has the task " + id + " already");
    File(id, place->second, time);
    if (!IsRun)
        ScheduleStep();
    return hash;
}

void GameTimer::File(const std::string& id, Task& task, float time) {
    task.due = timeStill + Steps(time);
    Time2Task[task.due].push_back(id);
}

// The id stays in Time2Task, where Step() passes over it once its time comes.
void GameTimer::RemoveTask(const std::string& taskId) { TaskId2Task.erase(taskId); }

void GameTimer::RemoveAll() {
    TaskId2Task.clear();
    Time2Task.clear();
}

void GameTimer::ScheduleStep() {
    IsRun = true;
    StartRoutine(engine::Resting(IEStep()));
}

// Makes up for steps within a frame, which lasts longer than one.
Routine GameTimer::IEStep() {
    // Starts half a step ahead, so that a frame a hair shorter than whole steps still counts in
    // full: 0.005 + 0.02 gives two steps and leaves 0.005.
    for (double passed = StepSeconds / 2; IsRun;) {
        co_await NextFrame();
        for (passed += Clock::FrameTime(); IsRun && passed >= StepSeconds; passed -= StepSeconds)
            Step();
    }
}

void GameTimer::Step() {
    ++timeStill;
    if (auto* due = Time2Task.Get(timeStill)) {
        // Taken out first, as an action may call RemoveAll() or file new tasks while the ids are
        // walked.
        auto ids = std::move(*due);
        Time2Task.erase(timeStill);
        for (const std::string& id : ids) {
            Task* found = TaskId2Task.Get(id);
            if (!found || found->due != timeStill) // removed since, and perhaps set anew
                continue;
            Task task = *found; // a copy, as the action may remove it
            // Filed before the action runs, so that the action can remove its own loop. A single
            // task is erased first, so its action may set it again.
            if (task.IsLoop)
                File(id, *found, task.loopTime);
            else
                TaskId2Task.erase(id);
            engine::Guarded("the task " + id, [&] { task.act(); });
        }
    }
    if (TaskId2Task.empty())
        IsRun = false;
}
