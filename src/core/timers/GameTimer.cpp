#include "core/timers/GameTimer.h"

DESCRIBE(GameTimer, Behaviour)

constexpr float StepSeconds = 0.01f;

static long Steps(float seconds) { return std::max(1L, std::lround(seconds / StepSeconds)); }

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

Routine GameTimer::IEStep() {
    while (IsRun) {
        co_await Seconds(StepSeconds);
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
            task.act();
        }
    }
    if (TaskId2Task.empty())
        IsRun = false;
}
