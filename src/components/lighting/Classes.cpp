/*
 * Makes the lighting part known to the rest: its types to the engine, its two binders to the
 * component extension under their ComponentClass, and SwitchOn to SceneElement, which runs it for
 * placed elements. A lamp's saved LightData reaches its light that way.
 */
#include "components/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "components/lighting/LightBinderComponent.h"
#include "components/lighting/LightData.h"
#include "components/lighting/MaterialBinderComponent.h"
#include "components/lighting/ParticalRTC.h"
#include "components/lighting/PersonModelRTC.h"
#include "components/lighting/UniversityModelData.h"
#include "engine/draw/Light.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"

using namespace ObjComponentConfig;

// In a room; editors have a LightObject.
static void SwitchOn(SceneElement& lamp) {
    // Only an element that counts as a light and has lightdata goes on; others are left alone. The
    // search includes inactive nodes, so a lamp that is off gets its settings too. Whether the
    // node is active does not change here.
    auto light = lamp.elementData && lamp.elementData->islight() && lamp.buildsData->lightdata
                     ? lamp.ThisNode().GetBelow<engine::Light>(Inactive::Include)
                     : nullptr;
    if (light)
        lamp.buildsData->lightdata->ApplyTo(*light);
}

void ComponentClasses::Lighting() {
    engine::RegisterTypes<LightBinderSaveData, MaterialBinderSaveData, ParticalRTC, PersonModelRTC,
                          UniversityModelData>();
    SceneElement::WhenPlaced(&SwitchOn);
    PAEditorComponentExtension::Make<LightBinderComponent>(ComponentClass::LightBinderSave);
    PAEditorComponentExtension::MakeWithoutBox<MaterialBinderComponent>(
        ComponentClass::MaterialBinderSave);
}
