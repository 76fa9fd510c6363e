// BeginnerTaskProxy: asks the server about a newcomer's first tasks.
// Not in use yet: TaskBeginComplete.
#pragma once

#include "net/http/WebManager.h"
#include "ui/mvc/BaseProxy.h"

class BeginnerTaskProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(BeginnerTaskProxy)
    using Answer = Callback<Json>;

    static void TaskBegin(const Answer& success, const Answer& fail);
    static void TaskBeginComplete(const Answer& success, const Answer& fail);
    static void TaskBeginReceive(const std::string& task_id, const Answer& success,
                                 const Answer& fail, Asking how = Asking::Busy);
};
