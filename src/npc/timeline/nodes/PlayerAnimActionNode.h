// PlayerAnimActionNode: the user's avatar does something, some times.
#pragma once

#include "npc/timeline/NodeBase.h"

namespace engine {
struct Clip;
}

class PlayerAnimActionNodeData final : public NodeData {
    DESCRIBED(PlayerAnimActionNodeData)
    Text animName; // a clip
    int times = 1;
};

class PlayerAnimActionNode final : public ActionNodeBase {
    DESCRIBED(PlayerAnimActionNode)
    void OnStart(const Any&) override;

private:
    Routine PlayClip(Shared<engine::Clip> clip);
};
