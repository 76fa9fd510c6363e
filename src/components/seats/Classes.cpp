/*
 * Makes both kinds of seat known to the program: it registers their saved data, links each
 * ComponentClass to the InitObject that builds the seat from it, and has each kind listen for
 * where others sit.
 */
#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/seats/DoublePersonActionComponent.h"
#include "components/seats/DoublePersonActionSaveData.h"
#include "components/seats/SingPersonActionComponent.h"
#include "components/seats/SingPersonActionSaveData.h"

using namespace ObjComponentConfig;

void ComponentClasses::Seats() {
    engine::RegisterTypes<DoublePersonActionSaveData, SingPersonActionSaveData>();
    SceneElement::Make(ComponentClass::SingPersonActionSave,
                       &SingPersonActionComponent::InitObject);
    SingPersonActionComponent::Share();
    SceneElement::Make(ComponentClass::DoublePersonActionSave,
                       &DoublePersonActionComponent::InitObject);
    DoublePersonActionComponent::Share();
}
