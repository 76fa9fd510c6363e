// BuffTriggerComponent: a pad that makes who touches it faster for a while.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class BuffTriggerComponentData final : public ComponentData {
    DESCRIBED(BuffTriggerComponentData)

    Text buffvalue = "0"; // at its begin
    Text buffpower = "0"; // how fast it grows
    Text buffspeed = "0"; // where it stops growing
    Text bufftime = "0";  // for so many seconds
    Vector3 buffdir{0, 0, 1};
};

} // namespace ObjComponentConfig

class BuffTriggerComponent final : public GameObjComponent {
    DESCRIBED(BuffTriggerComponent)

    void OnInit() override;
    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
};
