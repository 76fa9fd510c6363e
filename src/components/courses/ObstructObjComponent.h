// ObstructObjComponent: stands in the way until somebody pushes it: a door that turns, or a block that slides.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace engine {
class RigidBody;
}

namespace ObjComponentConfig {

class ObstructObjComponentData final : public ComponentData {
    DESCRIBED(ObstructObjComponentData)

    Text powertype = "0"; // "0": a door, else a block
    Text mass = "1", friction = "0";
    Text center = "0,0,0"; // of its mass
};

} // namespace ObjComponentConfig

class ObstructObjComponent final : public GameObjComponent {
    DESCRIBED(ObstructObjComponent)

    void OnInit() override;
    void OnClear() override;
    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void LoopTriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider,
                         Vector3 point) override;

private:
    bool IsDoor() const;

    Ref<engine::RigidBody> rigidbodycomponent;
    bool getrig = false; // it had one of its own
};
