#include "components/rules/TriggerEventComponent.h"

#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "games/race/SugerPlayer.h"
#include "games/race/robots/RobotTriggerEvent.h"

DESCRIBE(TriggerEventComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(TriggerEventComponentData, ComponentData, FIELDS(type, eventkey, eventargs))
}

void TriggerEventComponent::OnInit() {
    auto box = ThisNode().Add<engine::BoxCollider>();
    box->SetCentre(EventData()->getboxpos());
    box->SetSize(EventData()->getboxscale());
    box->SetTrigger(true);
}

void TriggerEventComponent::Send(Touch touch) const {
    Mox_HL::HEventMain::Send(Mox_HL::EventType::TriggerEventComponent, EventData(),
                             touch != Touch::Ends, touch == Touch::GoesOn);
}
void TriggerEventComponent::Tell(int type) const {
    if (EventData()->type == type)
        Watcher::Dispatch("TriggerComponentEvent", EventData());
}

void TriggerEventComponent::InSideLoopTrigger(const Ref<Node>&, const Ref<Collider>&) {
    Tell(2);
    Send(Touch::GoesOn);
}

// A racer tells by its own body that it is there, not by touch, which would tell twice.
void TriggerEventComponent::TriggerGObj(const Ref<Node>& user, const Ref<Collider>&) {
    if (!user->Get<SugerPlayer>())
        Tell(0);
}

// The limbs of who was knocked down have bodies of their own, and don't count.
void TriggerEventComponent::OnTriggerEnter(const Ref<Collider>& other) {
    if (EventData()->type != 0)
        return;
    auto racer = other->ThisNode().GetAbove<SugerPlayer>();
    if (racer && other->Body() == racer->Rigid)
        Tell(0);
    auto robot = other->ThisNode().GetAbove<RobotTriggerEvent>();
    if (robot && other->Body() == robot->Get<engine::RigidBody>())
        robot->TrigerRobotEvent(EventData()->eventkey, EventData()->eventargs);
}
