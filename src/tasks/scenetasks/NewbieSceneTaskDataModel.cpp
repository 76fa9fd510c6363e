#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"

DESCRIBE(NewbieSceneTaskData::NewbieSceneTaskDataList, Record,
         FIELDS(guide_status, task_target, reward_desc))
DESCRIBE(NewbieSceneTaskData, Record,
         FIELDS(guide_status, task_target, task_num, task_num_finish, reward_desc, task_list))
DESCRIBE(NewbieSceneTaskDataModel, brask::uikit::BaseModel)
