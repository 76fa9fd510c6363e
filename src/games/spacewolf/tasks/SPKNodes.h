// The nodes that timelines of the starship have beside everybody's: they ask for the user's tasks, and hand them out and in.
#pragma once

#include "npc/timeline/TriggerNodeBase.h"

// Goes on at once, or not at all.
class SPK_TaskTriggerNodeData final : public NodeData {
    DESCRIBED(SPK_TaskTriggerNodeData)
    ENUM_INSIDE(State, None, Open, Done)

    int state = 0; // State
};
class SPK_TaskTriggerNode final : public TriggerNodeBase {
    DESCRIBED(SPK_TaskTriggerNode)
    bool result = false; // of the last test
    void OnStart(const Any&) override;
    bool CheckTrigger(const Any&) override { return false; }
};

class SPK_RandomTaskActionNodeData final : public NodeData {
    DESCRIBED(SPK_RandomTaskActionNodeData)
};
class SPK_RandomTaskActionNode final : public ActionNodeBase {
    DESCRIBED(SPK_RandomTaskActionNode)
    void OnStart(const Any&) override;
};

class SPK_SubmitTaskActionNodeData final : public NodeData {
    DESCRIBED(SPK_SubmitTaskActionNodeData)
};
class SPK_SubmitTaskActionNode final : public ActionNodeBase {
    DESCRIBED(SPK_SubmitTaskActionNode)
    void OnStart(const Any&) override;
};
