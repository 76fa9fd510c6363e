// NPCController: somebody of a scene who does what a tree of content/behaviours says. Its tasks find the controller as
// the variable "Controller", and the user's avatar as "TargetPlayer".
#pragma once

#include "npc/ai/PartolPath.h"

namespace engine {
class Animator;
class AnimatorGraph;
class BehaviourTree;
class TreeFile;
struct Clip;
} // namespace engine

class NPCController final : public Behaviour {
    DESCRIBED(NPCController)

    // Their figure is there.
    void Init(const std::string& name, const Ref<engine::TreeFile>& tree,
              const Shared<NPCCustomData>& data, bool canMove, bool autoMove);
    void PlayReserved(const Shared<engine::Clip>& clip, bool addEndEvent);

    Ref<engine::BehaviourTree> MainTree;
    Shared<NPCCustomData> npcData;
    Ref<engine::Animator> Ani;
    std::string CurClipName;
    bool CanMove = false;
    bool AutoMove = false; // wherever they like, else on their path
};
