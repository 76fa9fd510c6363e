// SKDeliverTask: the user carries something from one place to another. With SKDeliverTask1 it can be seen where it lies.
#pragma once

#include "games/spacewolf/tasks/SKTaskBase.h"

class SKDeliverTask : public SKTaskBase {
    DESCRIBED(SKDeliverTask)
    using SKTaskBase::SKTaskBase;

    void Start(int line) override;
    void Trigger(const Ref<TaskTriggerModel>& trigger) override;
    void Pause() override;
    void Reset() override;

protected:
    virtual void PlaceThing();
    virtual std::string EndMarker() const { return ""; }

private:
    void PlaceEnd();
    void PickUp();
    void PutDown();
    void ShowImage(bool show) const;

    Ref<Node> taskmodel; // in the user's hand
    bool isCarrying_ = false;
};

class SKDeliverTask1 final : public SKDeliverTask {
    DESCRIBED(SKDeliverTask1)
    using SKDeliverTask::SKDeliverTask;

protected:
    void PlaceThing() override;
    std::string EndMarker() const override { return endmodel; }
};
