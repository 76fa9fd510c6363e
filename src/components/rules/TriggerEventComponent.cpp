/*
 * Gives its object a trigger box sized by the data and reports what happens in it by two ways.
 * Send passes each touch to the game with its phase, whatever the data's type, while Tell
 * dispatches the event to listeners if the type fits the occasion. Felt is the third way, by which
 * a touching body fetches the events itself.
 */
#include "components/rules/TriggerEventComponent.h"

#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"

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

// The two flags carry the phase: Begins gives true and false, GoesOn true and true, Ends false and
// false.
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

List<Shared<ObjComponentConfig::TriggerEventComponentData>> TriggerEventComponent::Felt(
    const Collider& touched) {
    List<Shared<ObjComponentConfig::TriggerEventComponentData>> events;
    // Type 0 is what TriggerGObj tells for users without a RigidBody, so a touch is reported by
    // one of the two ways.
    for (const auto& component : touched.ThisNode().GetAll<TriggerEventComponent>())
        if (component->IsRunning() && component->EventData()->type == 0)
            events.push_back(component->EventData());
    return events;
}

// An avatar with a body feels the touch itself, and would hear of it twice.
void TriggerEventComponent::TriggerGObj(const Ref<Node>& user, const Ref<Collider>&) {
    if (!user->Get<engine::RigidBody>())
        Tell(0);
}
