/*
 * Makes fishing known to the program: registers two types, has SceneElement build placed rods
 * through InitObject, and starts the sharing of FishingBinderComponent.
 */
#include "components/Classes.h"

#include "components/fishing/FishingBinderComponent.h"
#include "components/fishing/FishingLine.h"
#include "components/fishing/FishingSaveData.h"
#include "components/framework/SceneElement.h"

using namespace ObjComponentConfig;

void ComponentClasses::Fishing() {
    engine::RegisterTypes<FishingLine, FishingSaveData>();
    SceneElement::Make(ComponentClass::FishingSave, [](const SavedComponent& saved) {
        return FishingBinderComponent::InitObject(saved);
    });
    FishingBinderComponent::Share();
}
