/*
 * Registers the saved data of the camera components and tells the scene how to make each of them
 * from it.
 */
#include "components/Classes.h"

#include "components/cameras/CameraFovBinderComponent.h"
#include "components/cameras/CameraTranslateTacticsComponent.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"

using namespace ObjComponentConfig;

void ComponentClasses::Cameras() {
    engine::RegisterTypes<CameraBinderSaveData, CameraTranslateTacticsSaveData>();
    PAEditorComponentExtension::Make<CameraFovBinderComponent>(ComponentClass::CameraBinderSave,
                                                               {.goesOff = true});
    // This one brings its own function, because it also has to look for a seat that starts the
    // view.
    SceneElement::Make(ComponentClass::CameraTranslateTacticsSave,
                       &CameraTranslateTacticsComponent::InitObject);
}
