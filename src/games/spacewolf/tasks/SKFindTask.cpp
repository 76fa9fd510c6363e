/*
 * Places one end model and reports the task when it is triggered. SKFindTask puts it out in Start;
 * SKFindTask1 first places a start trigger and lets PlaceThing follow once the story there is
 * over, or calls it straight from Start if hasBegun is set.
 */
#include "games/spacewolf/tasks/SKFindTask.h"

#include "games/spacewolf/tasks/TaskTriggerModel.h"

DESCRIBE(SKFindTask, SKTaskBase)
DESCRIBE(SKFindTask1, SKTaskBase)

void SKFindTask::Start(int line) {
    SKTaskBase::Start(line);
    if (IsToDo())
        PlaceModel(SKTriggerFlag::End, task_model, task_model);
}

void SKFindTask::Trigger(const Ref<TaskTriggerModel>& trigger) {
    if (trigger->triggerflag != SKTriggerFlag::End)
        return;
    curtriggermodel = trigger;
    Complete(trigger);
}

void SKFindTask1::Start(int line) {
    SKTaskBase::Start(line);
    if (IsToDo())
        hasBegun ? PlaceThing() : PlaceTrigger(SKTriggerFlag::Start, startmodel, startmodel);
}

void SKFindTask1::Trigger(const Ref<TaskTriggerModel>& trigger) {
    curtriggermodel = trigger;
    if (trigger->triggerflag == SKTriggerFlag::End)
        Complete(trigger);
    else
        AfterStory(trigger, {this, &SKFindTask1::PlaceThing});
}

void SKFindTask1::PlaceThing() { PlaceModel(SKTriggerFlag::End, task_model, task_model); }
