// TaskTriggerModel: a place to go to for a task. While the user is there it has an outline, and can be used.
#pragma once

#include "games/spacewolf/tasks/SKTaskBase.h"

namespace engine {
class ModelOutline;
}

class TaskTriggerModel final : public Behaviour {
    DESCRIBED(TaskTriggerModel)

    // Where the task begins, or is done: `end` is one of several places.
    void Init(const Ref<SKTaskBase>& task, SKTriggerFlag flag, int end,
              const std::string& modelname);
    void Init(const Ref<SKTaskBase>& task, SKTriggerFlag flag, const std::string& modelname) {
        Init(task, flag, -1, modelname);
    }
    // What the server calls this one of several; "" if it is the only one.
    std::string GetEndDel() const;
    void Reset(); // for good

    Ref<SKTaskBase> sKTaskBase;
    SKTriggerFlag triggerflag = SKTriggerFlag::Start;
    bool isin = false;   // the user is there
    bool isover = false; // was used

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    bool IsNear() const;
    bool RayCheck() const; // no wall hides it
    void ShowOutline(bool show);
    void ShowPickup(bool show);

    Vector3 pos;
    float range = 0;
    int i = -1;
    std::string selfmodelname;
    Ref<engine::ModelOutline> outlinable;
    bool showpickup = false;
};
