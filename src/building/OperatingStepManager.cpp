/*
 * Keeps a history of steps per world, with a count that parts those done from those undone. Undo
 * and redo move the count by one, run the step, and then send the refresh event, so listeners see
 * the new state. The step hands its stored data to the object it was made for, and does nothing if
 * that is null.
 */
#include "building/OperatingStepManager.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"

using DecorateStep::OperatingStepsData;

void OperatingStepsData::Revoke() {
    if (mcaller)
        mcaller->Revoke(msteptype, revokedata);
}
void OperatingStepsData::Recovery() {
    if (mcaller)
        mcaller->Recovery(msteptype, stepdata);
}

// Undone steps stay behind a new one, and can still be done again.
void OperatingStepManager::AddSteps(const Step& step) {
    // With steps A, B, C and one applied, adding D gives A, D, B, C with two applied, and B is
    // next to redo.
    steps->insert(steps->begin() + *applied, step);
    ++*applied;
    Watcher::Dispatch(MoxEventType::RefreshOperatingStep);
}

OperatingStepManager::Step OperatingStepManager::GetRevokeData() {
    return *applied > 0 ? (*steps)[*applied - 1] : nullptr;
}
OperatingStepManager::Step OperatingStepManager::GetRecoveryData() {
    return *applied < int(steps->size()) ? (*steps)[*applied] : nullptr;
}

void OperatingStepManager::Revoke() {
    auto step = GetRevokeData();
    if (!step)
        return;
    --*applied;
    step->Revoke();
    Watcher::Dispatch(MoxEventType::RefreshOperatingStep);
}
void OperatingStepManager::Recovery() {
    auto step = GetRecoveryData();
    if (!step)
        return;
    ++*applied;
    step->Recovery();
    Watcher::Dispatch(MoxEventType::RefreshOperatingStep);
}

void OperatingStepManager::ClearSteps() {
    steps->clear();
    *applied = 0;
    Watcher::Dispatch(MoxEventType::RefreshOperatingStep);
}
