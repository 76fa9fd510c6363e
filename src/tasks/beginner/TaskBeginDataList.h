// TaskBeginDataList: one of a newcomer's first tasks, or something to do at home.
#pragma once

#include "tasks/TaskMsg.h"

class TaskRewardElement final : public Record {
    DESCRIBED(TaskRewardElement)
    Text model_icon;
};
class TaskRewardItem final : public Record {
    DESCRIBED(TaskRewardItem)
    Text item_icon;
};

class TaskBeginDataList final : public Record {
    DESCRIBED(TaskBeginDataList)

    Text task_id, task_type_id, task_type_icon, task_name, task_content;
    int task_need_num = 0, task_finish_num = 0;
    TaskMsg::Status task_status = TaskMsg::Status::Open;
    int task_reward_jb = 0, task_reward_zs = 0;
    Text task_jump, task_jump_id;
    List<Shared<TaskRewardElement>> task_reward_element;
    List<Shared<TaskRewardItem>> task_reward_item;

    std::string IconOfReward() const; // "": it brings money only
};
