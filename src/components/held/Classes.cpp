/*
 * Registers the record of held things, the function that makes their component, and the listeners
 * for what others hold.
 */
#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"

using namespace ObjComponentConfig;

void ComponentClasses::Held() {
    engine::RegisterTypes<HoldObjectSaveData>();
    SceneElement::Make(ComponentClass::HoldObjectSave, &HoldObjectComponent::InitObject);
    HoldObjectComponent::Share();
}
