// TaskDailyData: the lists of the older tasks' page, as the server tells them.
#pragma once

#include "tasks/TaskMsg.h"

class TaskDailyDataList final : public Record { // a task, or a step of a long one
    DESCRIBED(TaskDailyDataList)

    Text task_id;
    Text task_type_id; // also the way to where it is done, see TaskJumpType
    Text task_type_icon, task_name, task_content;
    int task_need_num = 0, task_finish_num = 0;
    TaskMsg::Status task_status = TaskMsg::Status::Open;
    int task_reward_jb = 0, task_reward_zs = 0;
    Text task_jump, task_jump_id;
};

class TaskDailyData final : public Record {
    DESCRIBED(TaskDailyData)

    int daily_reward = 0; // 1: what all of them bring was taken
    int daily_award_zs = 0, daily_award_jb = 0;
    List<Shared<TaskDailyDataList>> task_list;
};

// Long ones: each is a chain of steps. Some servers send the steps alone.
class TaskAchievementData final : public Record {
    DESCRIBED(TaskAchievementData)
    using Chain = List<Shared<TaskDailyDataList>>;

    static Shared<TaskAchievementData> Of(const Json& reply);
    // The first that wasn't taken, or the last.
    static Shared<TaskDailyDataList> Current(const Chain& chain);

    List<Chain> task_list;
};
