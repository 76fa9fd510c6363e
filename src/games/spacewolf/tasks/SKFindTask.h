// SKFindTask: something lies somewhere. With SKFindTask1 one first goes to where it is told of.
#pragma once

#include "games/spacewolf/tasks/SKTaskBase.h"

class SKFindTask final : public SKTaskBase {
    DESCRIBED(SKFindTask)
    using SKTaskBase::SKTaskBase;

    void Start(int line) override;
    void Trigger(const Ref<TaskTriggerModel>& trigger) override;
};

class SKFindTask1 final : public SKTaskBase {
    DESCRIBED(SKFindTask1)
    using SKTaskBase::SKTaskBase;

    void Start(int line) override;
    void Trigger(const Ref<TaskTriggerModel>& trigger) override;

private:
    void PlaceThing();
};
