// BombComponent: goes off when somebody touches it, or after a while for those who are near.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class BombComponentData final : public ComponentData {
    DESCRIBED(BombComponentData)

    float boomrange = 1, boompower = 1; // the second one is the game's
    int triggertype = 0;                // 0: when touched, 1: after the delay
    float delay = 0;
};

} // namespace ObjComponentConfig

class BombComponent final : public GameObjComponent {
    DESCRIBED(BombComponent)

    void OnInit() override;
    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;

private:
    void Boom(bool hits);
    bool boom = false; // it is over
};
