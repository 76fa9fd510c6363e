/*
 * Turns the server's achievements into chains of steps and finds the step of a chain that is to be
 * shown.
 */
#include "tasks/older/TaskDailyData.h"

#include "net/http/SharedCall.h"

DESCRIBE(TaskDailyDataList, Record,
         FIELDS(task_id, task_type_id, task_type_icon, task_name, task_content, task_need_num,
                task_finish_num, task_status, task_reward_jb, task_reward_zs, task_jump,
                task_jump_id))
DESCRIBE(TaskDailyData, Record, FIELDS(daily_reward, daily_award_zs, daily_award_jb, task_list))
DESCRIBE(TaskAchievementData, Record)

using Status = TaskMsg::Status;

Shared<TaskAchievementData> TaskAchievementData::Of(const Json& reply) {
    auto data = Create<TaskAchievementData>();
    data->task_list = List<Chain>::Empty();
    // A lone step becomes a chain of one, and empty chains are left out: [[a, b], c, []] gives two
    // chains, of 2 and 1. Current relies on that, as it calls back().
    for (const Json& chain : reply["task_list"].Items())
        if (auto steps =
                SharedCall::Rows<TaskDailyDataList>(chain.IsArray() ? chain : Json::Array({chain}));
            !steps.empty())
            data->task_list.push_back(steps);
    return data;
}

Shared<TaskDailyDataList> TaskAchievementData::Current(const Chain& chain) {
    // The order is the server's: with Taken, Open, Open it is the second step.
    for (const auto& step : chain)
        if (step->task_status != Status::Taken)
            return step;
    return chain.back();
}
