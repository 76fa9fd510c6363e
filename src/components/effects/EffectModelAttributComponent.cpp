/*
 * Builds a thing whose trigger shows and hides it: InitObject hands the saved trigger type to the
 * common set-up, and Select does the switching for Play and Stop.
 */
#include "components/effects/EffectModelAttributComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/ShowParts.h"
#include "engine/draw/Particles.h"

DESCRIBE(EffectModelAttributComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(EffectModelAttributeSaveData, ComponentData, FIELDS(triggleType, isloop))
}

bool EffectModelAttributComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    return settings && PAEditorComponentExtension::InitObject<EffectModelAttributComponent>(
                           ComponentClass::EffectModelAttributeSave, saved,
                           {.type = TriggerType(settings->triggleType)});
}

// All but its trigger box and its icon.
void EffectModelAttributComponent::Select(bool state) {
    // If the trigger box were hidden too, nothing would be left to bring the thing back with.
    ShowParts(ThisNode(), state, [](const Node& part) {
        return !part.Name().contains("Trigger_") && !part.Name().contains("icons_");
    });
    // Comes after the parts are shown, as this search doesn't ask for inactive ones and could miss
    // those still hidden.
    if (state)
        for (const auto& particles : ThisNode().GetAllBelow<engine::Particles>())
            particles->Play();
}
