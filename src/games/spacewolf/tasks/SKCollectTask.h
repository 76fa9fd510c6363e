// SKCollectTask: several things lie in several places; the server hears of each. With SKCollectTask1 they are there at once, else
// after one has been where it is told of them.
#pragma once

#include "games/spacewolf/tasks/SKTaskBase.h"

class SKCollectTask final : public SKTaskBase {
    DESCRIBED(SKCollectTask)
    using SKTaskBase::SKTaskBase;

    void Start(int line) override;
    void Trigger(const Ref<TaskTriggerModel>& trigger) override;
};

class SKCollectTask1 final : public SKTaskBase {
    DESCRIBED(SKCollectTask1)
    using SKTaskBase::SKTaskBase;

    void Start(int line) override;
    void Trigger(const Ref<TaskTriggerModel>& trigger) override;
};
