// NpcPathActionNode: somebody of the scene, or the user, walks along a path and acts on the way.
#pragma once

#include "npc/timeline/NodeBase.h"
#include "npc/timeline/nodes/BorrowedFigure.h"
#include "npc/timeline/path/CPC_Point.h"

class NpcPathPointData final : public PathPointData {
    DESCRIBED(NpcPathPointData)
    float startTime = 0;
    // Clips: while it waits there, goes on, and waits after that. In turn; a play mode of 1 repeats them.
    std::vector<std::string> startActions, actions, endActions;
    int startPlayMode = 0, playMode = 0, endPlayMode = 0;

    CPC_Point GetPointByData() const override;
    void SetDataByPoint(const CPC_Point& point) override;
};

class NpcPathActionNodeData final : public NodeData {
    DESCRIBED(NpcPathActionNodeData)
    ENUM_INSIDE(Who, Nobody, Npc, User, Thing)

    int targetType = 0; // Who
    Text npcName;       // a tid
    int playerId = 0;
    List<Shared<NpcPathPointData>> points;
};

class NpcPathActionNode final : public ActionNodeBase {
    DESCRIBED(NpcPathActionNode)
    void OnStart(const Any&) override;

private:
    using Who = NpcPathActionNodeData::Who;
    Routine FindTarget();
    void Walk(const Ref<Node>& target);
    enum class Part { Before, Way, After };
    void Act(int point, Part part);
    Routine PlayActions(std::vector<std::string> clips, bool loops);
    void Play(const Shared<engine::Clip>& clip);
    bool IsOwnAvatar() const;

    Routine acting_;
    // The answers so far; none: there is no such clip.
    Map<std::string, std::optional<Shared<engine::Clip>>> clips_;
    BorrowedFigure figure_;
};
