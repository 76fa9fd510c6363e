// EffectObject: a placed effect, such as sparks or smoke. A marker shows where it is, and people pass through it.
#pragma once

#include "building/BuildObject.h"

class EffectObject : public BuildObject {
    DESCRIBED(EffectObject)

    void OnInit() override;
    void OnClear() override;
    void PlaceCheck(Vector2) override {} // it may be anywhere, also in the air

    void GetEffectModel();
    void PlayEffeft(const Ref<Node>& node); // the effects of its model go on and on

    Ref<Node> effectmodel; // the marker
};
