/*
 * Keeps the lists of the older tasks' page and writes pushed counts into them, so they needn't be
 * asked for again.
 */
#include "tasks/older/TaskDataModel.h"

DESCRIBE(TaskDataModel, brask::uikit::BaseModel)

void TaskDataModel::Forget() {
    mTaskDailyData = nullptr;
    mTaskAchievementData = nullptr;
}

void TaskDataModel::UpdateDaily(const Json& counts) {
    // Counts that come before the list are dropped.
    if (!mTaskDailyData || !counts.IsObject())
        return;
    // {"7": 3} sets the count of task 7 to 3; unknown ids change nothing.
    for (const auto& [id, count] : counts.Members()) {
        Log::Info("消息推送 日常任务更新：" + std::string(id) + " " + count.AsText());
        for (const auto& task : mTaskDailyData->task_list)
            if (task->task_id == id)
                SetTaskCount(*task, count.AsInt());
    }
}

void TaskDataModel::UpdateAchievement(const Json& counts) {
    if (!mTaskAchievementData || !counts.IsObject())
        return;
    for (const auto& [type, count] : counts.Members()) {
        Log::Info("消息推送 成就更新：" + std::string(type) + " " + count.AsText());
        // The first step's type stands for the chain, and every step gets the same count. front()
        // needs chains that aren't empty, which TaskAchievementData::Of sees to.
        for (const auto& chain : mTaskAchievementData->task_list)
            if (chain.front()->task_type_id == type)
                for (const auto& step : chain)
                    SetTaskCount(*step, count.AsInt());
    }
}
