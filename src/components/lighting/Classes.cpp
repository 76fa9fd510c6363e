#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/lighting/LightBinderComponent.h"
#include "components/lighting/LightData.h"
#include "components/lighting/MaterialBinderComponent.h"
#include "components/lighting/ParticalRTC.h"
#include "components/lighting/PersonModelRTC.h"
#include "components/lighting/UniversityModelData.h"

using namespace ObjComponentConfig;

void ComponentClasses::Lighting() {
    engine::RegisterTypes<LightBinderSaveData, MaterialBinderSaveData, ParticalRTC, PersonModelRTC,
                          UniversityModelData>();
    SceneElement::WhenPlaced(&LightData::OnPlaced);
    SceneElement::Make(ComponentClass::LightBinderSave, &LightBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::MaterialBinderSave, &MaterialBinderComponent::InitObject);
}
