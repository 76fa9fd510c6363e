// TaskDataModel: what the older tasks' page was told last. The server's news about it land here.
#pragma once

#include "tasks/older/TaskDailyData.h"
#include "ui/mvc/BaseModel.h"

class TaskDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(TaskDataModel)

    // How often each was done by now: tasks by their ids, chains by the type of their first step.
    void UpdateDaily(const Json& counts);
    void UpdateAchievement(const Json& counts);
    void Forget(); // the lists are asked for again

    Shared<TaskAchievementData> mTaskAchievementData; // none before it was asked for
    Shared<TaskDailyData> mTaskDailyData;
};
