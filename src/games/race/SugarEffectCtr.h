// SugarEffectCtr: the effects around somebody in the obstacle race. Each is made when it is first needed.
// Not in use yet: HidePassEffect.
#pragma once

class SugarEffectCtr final : public Record {
    DESCRIBED(SugarEffectCtr)

    void PlayRunEffect(Vector3 pos, bool inhuati); // dust, or the splashes of a slide
    void HideRunEffect();
    void PlayHuashuiEffect(Vector3 pos);
    void HideHuashuiEffect();
    void PlayBeHitEffect(Vector3 pos);
    void PlayLuoshuiEffect(Vector3 pos); // into the water
    void PlayPassEffect();
    void HidePassEffect();
    void ClearEffect();

private:
    Ref<Node> runEffect, hitEffect, luoshuiEffect, huashuiEffect, passEffect;
};
