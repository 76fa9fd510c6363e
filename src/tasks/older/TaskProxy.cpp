/*
 * Passes each request about the older page's tasks to SharedCall::Ask with its protocol entry, its
 * parameters and both callbacks. Nothing is kept or parsed here: the caller reads the raw Json and
 * stores what it learns. Asking for a list takes no parameters, and taking the reward of one task
 * names it by task_id.
 */
#include "tasks/older/TaskProxy.h"

#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"

DESCRIBE(TaskProxy, brask::uikit::BaseProxy)

using Answer = TaskProxy::Answer;

// The reply holds the tasks under task_list beside the fields of the whole day's reward;
// UITaskList_RiChang reads both.
void TaskProxy::TaskRiChange(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskDaily, {}, success, fail);
}
void TaskProxy::TaskChengJiu(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_achievementList, {}, success, fail);
}
void TaskProxy::TaskBegin(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskBegin, {}, success, fail);
}
void TaskProxy::TaskCompleteRiChange(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskDailyComplete, {}, success, fail);
}
void TaskProxy::TaskReceiveRiChange(const std::string& task_id, const Answer& success,
                                    const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskDailyReceive, {{"task_id", task_id}}, success, fail);
}
// The id must come from the achievements' list. Each kind of list has its own request, and the
// Claim overrides in UITaskList pick the one that fits.
void TaskProxy::TaskReceiveChengJiu(const std::string& task_id, const Answer& success,
                                    const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_achievementReceive, {{"task_id", task_id}}, success, fail);
}
void TaskProxy::TaskBeginReceive(const std::string& task_id, const Answer& success,
                                 const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskBeginReceive, {{"task_id", task_id}}, success, fail);
}
void TaskProxy::TaskFlush(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskFlush, {}, success, fail);
}
void TaskProxy::TaskRecordFlush(const std::string& taskType, const Answer& success,
                                const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskRecordTest, {{"uid", OwnId()}, {"task", taskType + "=20"}},
                    success, fail);
}
