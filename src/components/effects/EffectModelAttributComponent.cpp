#include "components/effects/EffectModelAttributComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "engine/draw/Particles.h"

DESCRIBE(EffectModelAttributComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(EffectModelAttributeSaveData, ComponentData, FIELDS(triggleType, isloop))
}

bool EffectModelAttributComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    return settings &&
           PAEditorComponentExtension::InitObject<EffectModelAttributComponent>(
               ComponentClass::EffectModelAttributeSave, saved, TriggerType(settings->triggleType));
}

// All but its trigger box and its icon.
void EffectModelAttributComponent::Select(bool state) {
    for (Node* part : std::vector(ThisNode().Children())) {
        if (part->Name().contains("Trigger_") || part->Name().contains("icons_"))
            continue;
        part->SetActive(state);
        if (state)
            for (const auto& particles : part->GetAllBelow<engine::Particles>())
                particles->Play();
    }
}
