// TransportComponent: carries who stands in it along, like a conveyor belt.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class TransportComponentData final : public ComponentData {
    DESCRIBED(TransportComponentData)

    Text transforportpower = "0"; // units a second
    int gettransportdir = 0;      // 1: along transportdir, else to its front
    Text transportdir = "0,0,0";
};

} // namespace ObjComponentConfig

class TransportComponent final : public GameObjComponent {
    DESCRIBED(TransportComponent)

    void LoopTriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider,
                         Vector3 point) override;
    void OutTriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    // Its last word to who felt it all around, see GObjRayCheckComponent::Capsule.
    void ColliderTriggerOut(const Ref<Node>&, const Ref<Collider>&) override { Push({}); }

protected:
    void Destroyed() override { Push({}); } // with the user still on it

private:
    void Push(Vector3 force);
    bool isPushing_ = false;
};
