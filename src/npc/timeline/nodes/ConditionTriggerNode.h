// ConditionTriggerNode: waits for a button of the spaceship's game, for the user to come near, or for the crew's tasks.
#pragma once

#include "npc/timeline/TriggerNodeBase.h"

class ConditionTriggerNodeData final : public NodeData {
    DESCRIBED(ConditionTriggerNodeData)
    ENUM_INSIDE(Kind, Button, Distance, Tasks)

    int conditionType = 0; // Kind
    int btnType = 0;       // to use, report, kill or sabotage
    Vector3 pos;
    float distance = 0;
    int taskCountType = 0; // 0: that many of them, else that part in 100
    float taskCount = 0;
    int gameEventType = 0;
};

class ConditionTriggerNode final : public TriggerNodeBase {
    DESCRIBED(ConditionTriggerNode)
    void OnStart(const Any&) override;
    bool CheckTrigger(const Any&) override;
    bool HoldsUser() const override { return false; }

private:
    void OnButton() { isBtnClicked = true; }
    bool isBtnClicked = false;
};
