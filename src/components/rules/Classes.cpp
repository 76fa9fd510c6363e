/*
 * Registers the rule components and their data types with the engine in one call.
 */
#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/rules/BombComponent.h"
#include "components/rules/BuffTriggerComponent.h"
#include "components/rules/CheckDoor.h"
#include "components/rules/EventHandleComponent.h"
#include "components/rules/TagComponent.h"
#include "components/rules/TimeCountComponent.h"
#include "components/rules/TriggerEventComponent.h"

using namespace ObjComponentConfig;

void ComponentClasses::Rules() {
    engine::RegisterTypes<BombComponent, BombComponentData, BuffTriggerComponent,
                          BuffTriggerComponentData, CheckDoor, EventHandleSaveData,
                          StartEndComponent, StartEndComponentData, TagComponent, TagComponentData,
                          TimeCountComponent, TimeCountComponentData, TriggerEventComponent,
                          TriggerEventComponentData>();
    // EventHandleComponent isn't in the list above: it comes about through its own InitObject,
    // which can refuse a thing, so that function is bound to its ComponentClass here.
    SceneElement::Make(ComponentClass::EventHandleSave, &EventHandleComponent::InitObject);
}
