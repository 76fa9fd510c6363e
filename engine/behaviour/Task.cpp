/*
 * Run calls OnStart only when the task isn't running yet, then OnUpdate, and ends it on any status
 * but Running.
 */
#include "engine/behaviour/Task.h"

#include "engine/base/Type.h"
#include "engine/behaviour/BehaviourTree.h"

namespace engine {

DESCRIBE(Task, Object, FIELDS(name))

Task::Status Task::Run() {
    if (!isRunning_) {
        isRunning_ = true;
        OnStart();
    }
    Status status = OnUpdate();
    if (status != Status::Running)
        Stop();
    return status;
}

void Task::Stop() {
    // The flag falls before OnEnd, so a Stop from within OnEnd does nothing.
    if (std::exchange(isRunning_, false))
        OnEnd();
}

} // namespace engine
