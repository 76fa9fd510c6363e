// How others in the obstacle race are seen.
#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "games/race/SugarEffectCtr.h"
#include "games/race/SugarRBModule.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"

// Everything below uses the animator, so a state that arrives without one is dropped whole,
// effects and ragdoll included.
void Ai::SyncSugarAni(const Protos::SyncSugarAniState& state) {
    if (IsStopUpdata || !animator)
        return;
    // The exchange sets the flag at the first state, so the graph is looked up and put in once and
    // not with every state.
    if (!std::exchange(isSugarAni, true))
        if (auto graph = engine::FindAsset<engine::AnimatorGraph>("sugarAni"))
            animator->SetGraph(*graph);
    TryAddRbModule();
    if (!effectCtr)
        effectCtr = Create<SugarEffectCtr>();

    Vector3 feet = ThisNode().Position();
    // InHuati alone is enough for the effect, even at Movespeed 0. Being in the air or in InDie
    // hides it whatever the speed.
    if (state.OnGround && !state.InDie && (state.Movespeed > 0 || state.InHuati))
        effectCtr->PlayRunEffect(feet + Vector3::Up * 0.3f, state.InHuati);
    else
        effectCtr->HideRunEffect();
    // The animator still holds inHit from the state before, as SetRace writes the new one last. If
    // SetRace ran earlier, both values would be equal and the ragdoll would neither start nor end.
    bool wasHit = animator->GetBool("inHit");
    if (state.InHit && !wasHit) {
        effectCtr->PlayBeHitEffect(feet);
        rbModule->ActiveRagdoll();
    } else if (!state.InHit && wasHit) {
        rbModule->CloseRagdoll();
    }
    SetRace(state);
}

void Ai::SetRace(const Protos::SyncSugarAniState& state) {
    animator->SetFloat("movespeed", state.Movespeed);
    animator->SetBool("inHuati", state.InHuati);
    animator->SetBool("onGround", state.OnGround);
    animator->SetBool("inDie", state.InDie);
    animator->SetBool("inPudao", state.InPudao);
    animator->SetBool("inHit", state.InHit);
    animator->SetFloat("jumpTime", state.JumpTime);
    animator->SetBool("inFly", state.InFly);
}

// The ragdoll is closed first, then the animator gets a state in which only OnGround was set.
void Ai::StopSugarSync() {
    ResetRbModule();
    Protos::SyncSugarAniState rest;
    rest.OnGround = true;
    if (animator)
        SetRace(rest);
}

void Ai::TryAddRbModule() {
    if (!rbModule)
        rbModule = ThisNode().GetOrAdd<SugarRBModule>();
}
void Ai::ResetRbModule() {
    if (rbModule)
        rbModule->CloseRagdoll();
}
