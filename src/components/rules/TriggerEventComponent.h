// TriggerEventComponent: tells the room's game that the user touches it, stays at it or is inside. Who runs the obstacle
// race feels it by their own body.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace ObjComponentConfig {

class TriggerEventComponentData final : public ComponentData {
    DESCRIBED(TriggerEventComponentData)

    int type = 0; // when TriggerComponentEvent is told: 0 touched, 1 while touched, 2 while inside
    Text eventkey = "", eventargs = "";
};

} // namespace ObjComponentConfig

class TriggerEventComponent final : public GameObjComponent {
    DESCRIBED(TriggerEventComponent)

    Shared<ObjComponentConfig::TriggerEventComponentData> EventData() const {
        return mdata<ObjComponentConfig::TriggerEventComponentData>();
    }
    // What a body that touches this is to hear.
    static List<Shared<ObjComponentConfig::TriggerEventComponentData>> Felt(
        const Collider& touched);

    void OnInit() override;
    void ColliderTrigger(const Ref<Node>&, const Ref<Collider>&) override { Send(Touch::Begins); }
    void ColliderTriggerOut(const Ref<Node>&, const Ref<Collider>&) override { Send(Touch::Ends); }
    void InSideLoopTrigger(const Ref<Node>&, const Ref<Collider>&) override;
    void TriggerGObj(const Ref<Node>&, const Ref<Collider>&) override;
    void LoopTriggerGObj(const Ref<Node>&, const Ref<Collider>&, Vector3) override { Tell(1); }

private:
    enum class Touch { Begins, GoesOn, Ends };
    void Send(Touch touch) const; // to the game
    void Tell(int type) const;    // to everybody, when it is of that type
};
