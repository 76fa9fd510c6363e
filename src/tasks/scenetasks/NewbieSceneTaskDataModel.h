// NewbieSceneTaskDataModel: the goals that newcomers have in the rooms of one kind. NewbieSceneTask_Update
// tells of its changes.
#pragma once

#include "tasks/beginner/TaskBeginDataList.h"
#include "ui/mvc/BaseModel.h"

class NewbieSceneTaskDataReward final : public Record {
    DESCRIBED(NewbieSceneTaskDataReward)
    int reward_jb = 0, reward_zs = 0;
    List<Shared<TaskRewardElement>> reward_element;
};

class NewbieSceneTaskAimDataList final : public Record { // something to do
    DESCRIBED(NewbieSceneTaskAimDataList)
    Text task_id, task_content;
    int task_need_num = 0, task_finish_num = 0;
    int task_status = 0; // 1: done
};

class NewbieSceneTaskData final : public Record {
    DESCRIBED(NewbieSceneTaskData)
    ENUM_INSIDE(Status, Open, Reached, Claimed)

    class NewbieSceneTaskDataList final : public Record { // a stage on the way
        DESCRIBED(NewbieSceneTaskDataList)
        Status guide_status = Status::Open;
        int task_target = 0;
        Shared<NewbieSceneTaskDataReward> reward;
        Text reward_desc;
        List<Shared<NewbieSceneTaskAimDataList>> task_list;
    };

    Status guide_status = Status::Open; // of the last one
    int task_target = 0;
    int task_num = 0, task_num_finish = 0; // stages
    Shared<NewbieSceneTaskDataReward> reward;
    Text reward_desc;
    List<Shared<NewbieSceneTaskDataList>> task_list;
};

class NewbieSceneTaskDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(NewbieSceneTaskDataModel)

    int room_type = 0;
    Shared<NewbieSceneTaskData> mTaskData; // none: there is nothing to do here
};
