/*
 * Names the fields of the records that NewbieSceneTaskController reads from Json: the goals, their
 * stages, what to do in them and the rewards. The data model names none, as the controller fills
 * it.
 */
#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"

DESCRIBE(NewbieSceneTaskDataReward, Record, FIELDS(reward_jb, reward_zs, reward_element))
DESCRIBE(NewbieSceneTaskAimDataList, Record,
         FIELDS(task_id, task_content, task_need_num, task_finish_num, task_status))
DESCRIBE(NewbieSceneTaskData::NewbieSceneTaskDataList, Record,
         FIELDS(guide_status, task_target, reward, reward_desc, task_list))
DESCRIBE(NewbieSceneTaskData, Record,
         FIELDS(guide_status, task_target, task_num, task_num_finish, reward, reward_desc,
                task_list))
DESCRIBE(NewbieSceneTaskDataModel, brask::uikit::BaseModel)
