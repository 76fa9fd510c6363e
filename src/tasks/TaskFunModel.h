// TaskFunModel: the user's tasks and how far each of them is. It hears from Deeds what they did.
// Newcomers have tasks of their own first; once those are over there are the day's tasks and the long ones.
#pragma once

#include "core/util/Latest.h"
#include "tasks/Deeds.h"
#include "tasks/TaskMsg.h"
#include "ui/mvc/BaseModel.h"

class TaskFunController;

class TaskFunModel final : public brask::uikit::BaseModel {
    DESCRIBED(TaskFunModel)
    ENUM_INSIDE(TaskFunType, NewBe = 1, Daily = 2, Grow = 99)
    ENUM_INSIDE(RewardType, None = 0, NewBeReward = 1, DailyReward = 2) // for doing all of a list
    using Tasks = List<Shared<TaskMsg>>;
    static constexpr const char* Ready = "ready"; // its data: how many tasks wait to be rewarded

    // The user did something: see Deeds.
    static void Count(const std::string& kind, const std::string& property);
    void UpdateTaskRate(const std::string& kind, const std::string& property = "");
    // The server tells of tasks that went on, also by what others do: of the day's by their ids, of long ones by their
    // `task_type_id`. Two nulls: of some, and nobody says which.
    static void OnProgress(const Json& daily, const Json& steps);

    // -- The lists: `came` is called with true, or false when the server refused ------------------------------------
    void DataInit() { InitTaskBase({}); } // as soon as somebody has signed in
    void InitTaskBase(const Callback<bool>& came);
    void InitTasks(TaskFunType type, const Callback<bool>& came, bool again = false);
    void ForgetLists();         // they are asked for again
    static void CountRewards(); // that wait to be taken, by what the server says now
    Tasks GetTasks(TaskFunType type) const;
    Shared<TaskMsg> GetTask(const std::string& taskId) const; // none: there's no such one
    bool IsKnown() const { return isKnown_; }                 // whether newcomers' tasks are over
    bool IsFinishNewBeTask() const { return IsTakeNew; }

    // -- What they bring ------------------------------------------------------------------------------------------
    Shared<RewardData> GetFinalReward(RewardType type) const;
    bool IsFinalTaken(RewardType type) const;
    float GetFinalRewardRate(RewardType type) const; // 1: all is done
    // `act` hears whether it has come.
    void TakeTaskReward(const std::string& taskId, TaskFunType type, const Callback<bool>& act);
    void TakeFinalReward(RewardType type, const Callback<bool>& act);
    static void NoteTaken(const std::string& taskId); // on the older page

private:
    void TaskBaseSet(const Json& reply);
    Tasks AddList(TaskFunType type, const Json& list); // in place of the one that is known
    void AddTaskData(const Shared<TaskMsg>& task, TaskFunType type);
    void CountReady();
    void TaskRateUpOne(const std::string& kind);
    void CheckISHaveType(const std::string& kind, const std::string& property);
    static TaskFunType ListOf(RewardType type);
    void TakeRest(RewardType type, const Callback<bool>& then);

    bool isKnown_ = false, IsTakeNew = false, IsTakeDaily = false;
    Map<int, List<Text>> lists_; // the tasks' ids by TaskFunType, in the server's order
    Map<int, Shared<RewardData>> TotalReward;
    Map<std::string, Shared<TaskMsg>> Id2Data;
    Map<std::string, TaskFunType> listOf_; // by the task's id
    Latest changes_{this}; // of tasks and their rewards: an older list doesn't know of them
};
