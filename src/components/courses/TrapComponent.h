// TrapComponent: catches who stands in it. It may take turns with being harmless.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class TrapComponentData final : public ComponentData {
    DESCRIBED(TrapComponentData)

    bool trapintermittent = false;         // takes turns
    float usefultime = 1, uselesstime = 1; // seconds of each
    int traptype = 0;                      // the game's
    bool curtrigger = true;                // for the game: it is dangerous now
};

} // namespace ObjComponentConfig

class TrapComponent final : public GameObjComponent {
    DESCRIBED(TrapComponent)

    void OnInit() override;
    void InSideLoopTrigger(const Ref<Node>& user, const Ref<Collider>& collider) override;
};
