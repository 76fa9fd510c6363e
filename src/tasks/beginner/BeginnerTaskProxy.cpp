/*
 * Sends the three requests about the first tasks through SharedCall and hands both callbacks on
 * unchanged; only the claim names a task and lets its caller choose how to ask.
 */
#include "tasks/beginner/BeginnerTaskProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(BeginnerTaskProxy, brask::uikit::BaseProxy)

void BeginnerTaskProxy::TaskBegin(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskBegin, {}, success, fail);
}
void BeginnerTaskProxy::TaskBeginComplete(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskBeginComplete, {}, success, fail);
}
void BeginnerTaskProxy::TaskBeginReceive(const std::string& task_id, const Answer& success,
                                         const Answer& fail, Asking how) {
    SharedCall::Ask(PROTOCOLS::task_taskBeginReceive, {{"task_id", task_id}}, success, fail, how);
}
