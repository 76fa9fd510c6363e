// GameTimer: runs actions at times of a clock of its own, which moves in steps of 0.01 seconds and
// stands still while there is nothing to do.
#pragma once

class GameTimer final : public Behaviour {
    DESCRIBED(GameTimer)

    struct Task {
        Callback<> act;
        bool IsLoop = false;
        float loopTime = 0;
        long due = 0; // the step at which it runs next
    };

    // Runs `act` after `time` seconds, then every `loop` seconds if that is above 0. The same
    // action with the same delay can't be there twice. Returns the first part of the task's id.
    int RunOnce(const Callback<>& act, float time, float loop);
    void RemoveTask(const std::string& taskId);
    void RemoveAll();
    bool JudgeTask() const { return !TaskId2Task.empty(); }

    void Created() override;
    void Destroyed() override { RemoveAll(); }

private:
    void File(const std::string& id, Task& task, float time);
    void ScheduleStep();
    void Step();
    Routine IEStep();

    // In hundredths of a second, so that sums of steps meet the times they were filed under.
    long timeStill = 0;
    bool IsRun = false;
    Map<std::string, Task> TaskId2Task;
    Map<long, std::vector<std::string>> Time2Task;
};
