// The triggers of timelines that need no more than a question: what a node of each kind waits for.
#pragma once

#include "npc/timeline/TriggerNodeBase.h"

// Half a second.
class ContinuedTriggerNodeData final : public NodeData {
    DESCRIBED(ContinuedTriggerNodeData)
};
class ContinuedTriggerNode final : public TriggerNodeBase {
    DESCRIBED(ContinuedTriggerNode)
};

// One of several ways on: of all that follow the same node, chance starts one.
class RandomTriggerNodeData final : public NodeData {
    DESCRIBED(RandomTriggerNodeData)
    float weight = 0;
};
class RandomTriggerNode : public TriggerNodeBase {
    DESCRIBED(RandomTriggerNode)
    float Weight() const { return About<RandomTriggerNodeData>().weight; }
};

// The user stands in a box of the document.
class ColliderTriggerNodeData : public NodeData {
    DESCRIBED(ColliderTriggerNodeData)
    Text boxName = "";
};
class ColliderTriggerNode final : public TriggerNodeBase {
    DESCRIBED(ColliderTriggerNode)
    void OnStart(const Any&) override;
    bool CheckTrigger(const Any&) override;
    bool HoldsUser() const override { return false; }
};

// The conversation before it ended with that answer, or didn't.
class TalkTriggerNodeData final : public NodeData {
    DESCRIBED(TalkTriggerNodeData)
    int isTrue = 0; // 0: it did
    int talkEndType = 0;
    int selectIndex = 0;
};
class TalkTriggerNode final : public TriggerNodeBase {
    DESCRIBED(TalkTriggerNode)
    Text talkId;          // its last line
    int selectIndex = -1; // the answer; below 0: none
    void OnStart(const Any& data) override;
    bool CheckTrigger(const Any&) override;
};

// The user is in this room for the first time.
class FirstEnterTriggerNodeData final : public NodeData {
    DESCRIBED(FirstEnterTriggerNodeData)
};
class FirstEnterTriggerNode final : public TriggerNodeBase {
    DESCRIBED(FirstEnterTriggerNode)
    void OnStart(const Any&) override;

private:
    bool wasAsked_ = false; // its line may be played again
};

// A task of the scene is still to be done, or isn't.
class CurTaskTriggerNodeData final : public NodeData {
    DESCRIBED(CurTaskTriggerNodeData)
    Text taskId;
    int judgeMode = 0; // 0: it is
};
class CurTaskTriggerNode final : public TriggerNodeBase {
    DESCRIBED(CurTaskTriggerNode)
    bool CheckTrigger(const Any&) override;
    bool HoldsUser() const override { return false; }
};
