// The actions of timelines that do one short thing and end.
#pragma once

#include "npc/timeline/NodeBase.h"

// Puts the user somewhere.
class TeleportActionNodeData final : public NodeData {
    DESCRIBED(TeleportActionNodeData)
    Vector3 targetPos, targetEuler;
};
class TeleportActionNode final : public ActionNodeBase {
    DESCRIBED(TeleportActionNode)
    void OnStart(const Any& data) override;
};

class DelayActionNodeData final : public NodeData {
    DESCRIBED(DelayActionNodeData)
    float time = 0; // seconds
};
class DelayActionNode final : public ActionNodeBase {
    DESCRIBED(DelayActionNode)
    void OnStart(const Any&) override;
};

// Things and people come or go, for good.
class CharacterData final : public Record {
    DESCRIBED(CharacterData)
    int targetType = 0; // 0: nobody
    Text npcName;       // a tid
    int playerId = 0;
};
class NpcActiveActionNodeData final : public NodeData {
    DESCRIBED(NpcActiveActionNodeData)
    List<Shared<CharacterData>> npcList;
    int active = 0;
};
class NpcActiveActionNode final : public ActionNodeBase {
    DESCRIBED(NpcActiveActionNode)
    void OnStart(const Any&) override;
};

// Hides all buttons of the room until another one shows them, or the line ends.
class ActiveSceneUIActionNodeData final : public NodeData {
    DESCRIBED(ActiveSceneUIActionNodeData)
    int isActive = 0;
};
class ActiveSceneUIActionNode final : public ActionNodeBase {
    DESCRIBED(ActiveSceneUIActionNode)
    void OnStart(const Any&) override;
};

// A guide begins, at a row of the designers' table, unless it runs or the user has been through it.
class StartGuideActionNodeData final : public NodeData {
    DESCRIBED(StartGuideActionNodeData)
    Text guideId;
};
class StartGuideActionNode final : public ActionNodeBase {
    DESCRIBED(StartGuideActionNode)
    void OnStart(const Any&) override;
};

// A task of the scene is done, and its reward shows.
class CompleteTaskActionNodeData final : public NodeData {
    DESCRIBED(CompleteTaskActionNodeData)
    Text taskId;
};
class CompleteTaskActionNode final : public ActionNodeBase {
    DESCRIBED(CompleteTaskActionNode)
    void OnStart(const Any&) override;
};
