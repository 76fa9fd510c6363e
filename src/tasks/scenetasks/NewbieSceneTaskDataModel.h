// NewbieSceneTaskDataModel: the goals that newcomers have in the rooms of one kind. NewbieSceneTask_Update
// tells of its changes.
#pragma once

#include "ui/mvc/BaseModel.h"

class NewbieSceneTaskData final : public Record {
    DESCRIBED(NewbieSceneTaskData)
    ENUM_INSIDE(Status, Open, Reached, Claimed)

    class NewbieSceneTaskDataList final : public Record { // a stage on the way
        DESCRIBED(NewbieSceneTaskDataList)
        Status guide_status = Status::Open;
        int task_target = 0;
        Text reward_desc;
    };

    Status guide_status = Status::Open; // of the last one
    int task_target = 0;
    int task_num = 0, task_num_finish = 0; // stages
    Text reward_desc;
    List<Shared<NewbieSceneTaskDataList>> task_list;
};

class NewbieSceneTaskDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(NewbieSceneTaskDataModel)

    int room_type = 0;
    Shared<NewbieSceneTaskData> mTaskData; // none before it was asked for
};
