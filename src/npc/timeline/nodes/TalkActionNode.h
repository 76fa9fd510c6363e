// TalkActionNode: a conversation of the timeline. It ends with the id of the last line, and after a comma the number of
// the answer, which a TalkTriggerNode after it reads.
#pragma once

#include "npc/timeline/NodeBase.h"

class TalksData;

class TalkActionNodeData final : public NodeData {
    DESCRIBED(TalkActionNodeData)
    Text talkId = "";
};

class TalkActionNode final : public ActionNodeBase {
    DESCRIBED(TalkActionNode)
    void OnStart(const Any&) override;
    void OnEnd(const Any&) override;

private:
    Routine Show(Shared<TalksData> talks);
};
