/*
 * Makes the effect components known: their settings types are registered, each component class
 * gets the function that builds it from a saved record, and the binder begins to hear the room.
 * The binder's StepOut is tied to the end of a visit.
 */
#include "components/Classes.h"

#include "components/effects/ClickPraiseAndFocusComponent.h"
#include "components/effects/EffectBinderComponent.h"
#include "components/effects/EffectModelAttributComponent.h"
#include "components/framework/SceneElement.h"
#include "core/world/Visit.h"

using namespace ObjComponentConfig;

void ComponentClasses::Effects() {
    engine::RegisterTypes<ClickPraiseAndFocusSaveData, EffectBinderSaveData,
                          EffectModelAttributeSaveData>();
    SceneElement::Make(ComponentClass::ClickPraiseAndFocusSave,
                       &ClickPraiseAndFocusComponent::InitObject);
    SceneElement::Make(ComponentClass::EffectBinderSave, &EffectBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::EffectModelAttributeSave,
                       &EffectModelAttributComponent::InitObject);
    EffectBinderComponent::Share();
    Visit::Ends(Visit::Doing, &EffectBinderComponent::StepOut);
}
