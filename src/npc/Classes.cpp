#include "npc/Classes.h"

#include "components/framework/SceneElement.h"
#include "npc/ai/NPCRoleAiStateComponentData.h"
#include "npc/ai/NPCSoundAction.h"
#include "npc/people/NpcBinderComponent.h"

void RegisterNpcClasses() {
    using namespace ObjComponentConfig;
    engine::RegisterTypes<NpcBinderSaveData, NpcHoldObjectSaveData, NPCRoleAiStateComponentData>();
    engine::RegisterTypes<NPCSoundAction>(); // trees name their steps
    SceneElement::Make(ComponentClass::NpcBinderSave, &NpcBinderComponent::InitObject);
}
