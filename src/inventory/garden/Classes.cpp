/*
 * Makes the garden's classes known to the engine and ties the event of a joined room and three
 * kinds of components to the code that serves them.
 */
#include "inventory/garden/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "core/events/MessageTypes.h"
#include "inventory/garden/AnimatorControlMain.h"
#include "inventory/garden/CropBar.h"
#include "inventory/garden/CropFarmClick.h"
#include "inventory/garden/CropFarmComponent.h"
#include "inventory/garden/CropProgressBar.h"
#include "inventory/garden/InsectComponent.h"
#include "inventory/garden/LandObject.h"
#include "inventory/garden/SeedBinderComponent.h"
#include "inventory/garden/seedview.h"

using namespace ObjComponentConfig;

void RegisterGardenClasses() {
    engine::RegisterTypes<AnimatorControlMain, CropBar, CropFarmClick, CropProgressBar,
                          CropFarmSaveData, InsectSaveData, LandObject, SeedItem, SeedSaveData,
                          seedview>();
    // A static handler, so it can hear of a joined room while no bed exists yet.
    Watcher::On(MessageTypes::RoomJoinOK, {&CropFarmComponent::OnRoom});
    // A farm is a component class with a trigger of type Enter; the two kinds below hand their
    // setup to an InitObject function instead.
    PAEditorComponentExtension::Make<CropFarmComponent>(ComponentClass::CropFarmSave,
                                                        {.type = TriggerType::Enter});
    SceneElement::Make(ComponentClass::SeedSave, &SeedBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::InsectSave, &InsectComponent::InitObject);
}
