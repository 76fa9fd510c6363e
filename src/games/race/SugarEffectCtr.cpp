/*
 * Keeps one node for each kind of effect, built from its template when first shown and then
 * switched on and off. The effects of running and sliding stay until they are hidden; hits, falls
 * into water and a pass go through Burst, which starts them over.
 */
#include "games/race/SugarEffectCtr.h"

#include "engine/draw/Particles.h"
#include "engine/templates/Template.h"

DESCRIBE(SugarEffectCtr, Record)

static void Show(Ref<Node>& effect, const char* name, std::optional<Vector3> pos) {
    if (!effect)
        effect = engine::BuildTemplate(Format("Effect/Sugar/{0}", name));
    if (pos)
        effect->SetPosition(*pos);
    effect->SetActive(true);
}
static void Hide(const Ref<Node>& effect) {
    if (effect)
        effect->SetActive(false);
}
// Begins anew, also while it still plays.
static void Burst(Ref<Node>& effect, const char* name, std::optional<Vector3> pos) {
    // Show alone would leave an active node as it is; going off and on again is what restarts it.
    Hide(effect);
    Show(effect, name, pos);
}

// Hides the other way's effect, which would stay behind where that ended.
void SugarEffectCtr::PlayRunEffect(Vector3 pos, bool inhuati) {
    Hide(inhuati ? runEffect : huashuiEffect);
    inhuati ? PlayHuashuiEffect(pos) : Show(runEffect, "run", pos);
}
void SugarEffectCtr::HideRunEffect() {
    Hide(runEffect);
    HideHuashuiEffect();
}
void SugarEffectCtr::PlayHuashuiEffect(Vector3 pos) { Show(huashuiEffect, "huashui", pos); }
void SugarEffectCtr::HideHuashuiEffect() { Hide(huashuiEffect); }
void SugarEffectCtr::PlayBeHitEffect(Vector3 pos) { Burst(hitEffect, "beHit", pos); }
void SugarEffectCtr::PlayLuoshuiEffect(Vector3 pos) { Burst(luoshuiEffect, "fallwater", pos); }
void SugarEffectCtr::PlayPassEffect() {
    // Without a place it stays where its template puts it.
    Burst(passEffect, "gift_directional_confettiblastrainbow", {});
}
void SugarEffectCtr::HidePassEffect() { Hide(passEffect); }

void SugarEffectCtr::ClearEffect() {
    // Each reference is emptied as its node goes, so the next Show builds a new one.
    for (auto* effect : {&runEffect, &hitEffect, &luoshuiEffect, &huashuiEffect})
        Destroy(std::exchange(*effect, nullptr));
}
