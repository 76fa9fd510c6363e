#include "core/timers/GameTimer.h"

#include "engine/scene/Frame.h"

DESCRIBE(GameTimer, Behaviour)

constexpr double StepSeconds = 0.01;

static long Steps(double seconds) { return std::max(1L, std::lround(seconds / StepSeconds)); }

void GameTimer::Created() { ScheduleStep(); }

int GameTimer::RunOnce(const Callback<>& act, float time, float loop) {
    int hash = act.Hash();
    std::string id = ToText(hash) + ToText(time);
    auto [place, isNew] = TaskId2Task.emplace(id, Task{act, loop > 0, loop});
    if (!isNew)
        throw Error("the timer has the task " + id + " already");
    Time2Task[timeStill + Steps(time)].push_back(id);
    if (!IsRun)
        ScheduleStep();
    return hash;
}

void GameTimer::RemoveTask(const std::string& taskId) { TaskId2Task.erase(taskId); }

void GameTimer::RemoveAll() {
    TaskId2Task.clear();
    Time2Task.clear();
}

void GameTimer::ScheduleStep() {
    IsRun = true;
    StartRoutine(IEStep());
}

// A frame lasts longer than a step.
Routine GameTimer::IEStep() {
    double start = Clock::Now();
    for (long steps = 0; IsRun;) {
        co_await NextFrame();
        for (; IsRun && steps < std::lround((Clock::Now() - start) / StepSeconds); ++steps)
            Step();
    }
}

void GameTimer::Step() {
    ++timeStill;
    if (auto* due = Time2Task.Get(timeStill)) {
        auto ids = std::move(*due);
        Time2Task.erase(timeStill);
        for (const std::string& id : ids) {
            Task* found = TaskId2Task.Get(id);
            if (!found)
                continue;
            Task task = *found; // the action may remove it
            if (task.IsLoop)
                Time2Task[timeStill + Steps(task.loopTime)].push_back(id);
            else
                TaskId2Task.erase(id);
            engine::Guarded("the task " + id, [&] { task.act(); });
        }
    }
    if (TaskId2Task.empty())
        IsRun = false;
}
