/*
 * Names the fields of a task's record and counts single deeds towards it.
 */
#include "tasks/TaskMsg.h"

DESCRIBE(TaskMsg, Record,
         FIELDS(task_id, task_type, task_type_id, task_need_num, task_finish_num, task_status,
                type_prop, task_type_icon, task_name, task_content, task_jump, task_jump_id,
                task_reward))

void TaskMsg::CountOne() {
    ++task_finish_num;
    // With 2 of 3 done, the next deed makes it Done. The count may run past the need, and a Taken
    // task stays Taken.
    if (task_status == Status::Open && task_finish_num >= task_need_num)
        task_status = Status::Done;
}
