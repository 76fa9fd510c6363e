#include "building/OperatingStepManager.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"

#include <algorithm>

using DecorateStep::OperatingStepsData;

void OperatingStepsData::Revoke() {
    if (mcaller)
        mcaller->Revoke(msteptype, revokedata);
    isUndone_ = true;
}
void OperatingStepsData::Recovery() {
    if (mcaller)
        mcaller->Recovery(msteptype, stepdata);
    isUndone_ = false;
}

// Undone steps stay behind a new one, and can still be done again.
void OperatingStepManager::AddSteps(const Step& step) {
    steps->insert(steps->begin() + (*applied)++, step);
    Watcher::Dispatch(MoxEventType::RefreshOperatingStep);
}

OperatingStepManager::Step OperatingStepManager::GetRevokeData() {
    auto last = std::ranges::find_if(steps->rbegin(), steps->rend(),
                                     [](const Step& step) { return !step->IsUndone(); });
    return last == steps->rend() ? nullptr : *last;
}
OperatingStepManager::Step OperatingStepManager::GetRecoveryData() {
    auto first = std::ranges::find_if(*steps, [](const Step& step) { return step->IsUndone(); });
    return first == steps->end() ? nullptr : *first;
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
