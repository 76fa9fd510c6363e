/*
 * Sets out the end models of a collecting task and reports each one triggered, along with what its
 * GetEndDel gives. SKCollectTask first places a start trigger, and the end models follow once the
 * story there is over; SKCollectTask1 has them out from Start on.
 */
#include "games/spacewolf/tasks/SKCollectTask.h"

#include "games/spacewolf/tasks/TaskTriggerModel.h"

DESCRIBE(SKCollectTask, SKTaskBase)
DESCRIBE(SKCollectTask1, SKTaskBase)

void SKCollectTask::Start(int line) {
    SKTaskBase::Start(line);
    if (IsToDo())
        hasBegun ? PlaceEndModels() : PlaceTrigger(SKTriggerFlag::Start, startmodel, "");
}

void SKCollectTask::Trigger(const Ref<TaskTriggerModel>& trigger) {
    curtriggermodel = trigger;
    if (trigger->triggerflag == SKTriggerFlag::End)
        Complete(trigger, trigger->GetEndDel());
    else
        AfterStory(trigger, {this, &SKCollectTask::PlaceEndModels});
}

void SKCollectTask1::Start(int line) {
    SKTaskBase::Start(line);
    if (IsToDo())
        PlaceEndModels();
}

void SKCollectTask1::Trigger(const Ref<TaskTriggerModel>& trigger) {
    curtriggermodel = trigger;
    if (trigger->triggerflag == SKTriggerFlag::End)
        Complete(trigger, trigger->GetEndDel());
}
