// TaskProxy: asks the server about the older page's tasks. What they bring comes once, whatever becomes of the answer.
// Not in use yet: TaskFlush, TaskRecordFlush.
#pragma once

#include "ui/mvc/BaseProxy.h"

class TaskProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(TaskProxy)
    using Answer = Callback<Json>;

    static void TaskRiChange(const Answer& success, const Answer& fail);         // of the day
    static void TaskChengJiu(const Answer& success, const Answer& fail);         // long ones
    static void TaskBegin(const Answer& success, const Answer& fail);            // of newcomers
    static void TaskCompleteRiChange(const Answer& success, const Answer& fail); // all of the day's
    static void TaskReceiveRiChange(const std::string& task_id, const Answer& success,
                                    const Answer& fail);
    static void TaskReceiveChengJiu(const std::string& task_id, const Answer& success,
                                    const Answer& fail);
    static void TaskBeginReceive(const std::string& task_id, const Answer& success,
                                 const Answer& fail);
    static void TaskFlush(const Answer& success, const Answer& fail);
    static void TaskRecordFlush(const std::string& taskType, const Answer& success,
                                const Answer& fail);
};
