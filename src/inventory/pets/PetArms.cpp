#include "inventory/pets/PetArms.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "player/RoleBase.h"

// The graph for this has a layer for the arms. What the figure does goes on.
bool HoldInArms(const RoleBase& owner, bool holds) {
    const auto& animator = owner.animator;
    const auto& own = owner.curruntimeAnimatorController;
    if (!animator || holds != (animator->Graph() == own))
        return false;
    auto graph = engine::FindAsset<engine::AnimatorGraph>("pet_owner");
    if (!graph || (!holds && animator->Graph() != *graph)) // on skis, say
        return false;
    const auto now = animator->Now();
    const std::string state(now.state);
    const float time = now.time;
    animator->SetGraph(holds ? *graph : own);
    animator->Play(state, 0, time);
    if (holds)
        animator->SetLayerWeight(1, 1);
    return true;
}
