#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/lighting/LightBinderComponent.h"
#include "components/lighting/MaterialBinderComponent.h"
#include "components/lighting/PersonModelRTC.h"

using namespace ObjComponentConfig;

void ComponentClasses::Lighting() {
    engine::RegisterTypes<LightBinderSaveData, MaterialBinderSaveData, PersonModelRTC>();
    SceneElement::Make(ComponentClass::LightBinderSave, &LightBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::MaterialBinderSave, &MaterialBinderComponent::InitObject);
}
