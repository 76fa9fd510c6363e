#include "inventory/pets/PetArms.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"

// The graph for this has a layer for the arms. What the figure does goes on.
bool HoldInArms(const Ref<engine::Animator>& owner, const Ref<engine::AnimatorGraph>& own,
                bool holds) {
    if (!owner || holds != (owner->Graph() == own))
        return false;
    auto graph = engine::FindAsset<engine::AnimatorGraph>("pet_owner");
    if (!graph || (!holds && owner->Graph() != *graph)) // on skis, say
        return false;
    const auto now = owner->Now();
    const std::string state(now.state);
    const float time = now.time;
    owner->SetGraph(holds ? *graph : own);
    owner->Play(state, 0, time);
    if (holds)
        owner->SetLayerWeight(1, 1);
    return true;
}
