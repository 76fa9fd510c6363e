// CameraPathActionNode: the camera flies along a path, and then back to the user, unless the next flight takes it over.
#pragma once

#include "npc/timeline/NodeBase.h"
#include "npc/timeline/path/CPC_Point.h"

class CPC_CameraPath;

class CameraPathPointData final : public PathPointData {
    DESCRIBED(CameraPathPointData)
};

class CameraPathActionNodeData final : public NodeData {
    DESCRIBED(CameraPathActionNodeData)
    List<Shared<CameraPathPointData>> points;
    float time = 0;
    Text lookAtId = ""; // a tid; it looks there all the time
};

class CameraPathActionNode final : public ActionNodeBase {
    DESCRIBED(CameraPathActionNode)
    void OnStart(const Any&) override;
    void OnEnd(const Any&) override;

private:
    Routine Fly(Ref<CPC_CameraPath> path, Ref<Node> eye);
};
