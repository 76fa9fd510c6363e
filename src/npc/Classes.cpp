#include "npc/Classes.h"

#include "components/framework/SceneElement.h"
#include "npc/ai/NPCRoleAiStateComponentData.h"
#include "npc/ai/NPCRoleAiStateManager.h"
#include "npc/ai/SceneAiCtr.h"
#include "npc/ai/Tasks.h"
#include "npc/ai/TestNPC.h"
#include "npc/people/NPCIconComponent.h"
#include "npc/people/NPCSellView.h"
#include "npc/people/NpcBinderComponent.h"
#include "npc/people/NpcSellComponent.h"
#include "npc/timeline/HiddenByPlots.h"
#include "npc/timeline/TalkView.h"
#include "npc/timeline/nodes/Classes.h"

void RegisterNpcClasses() {
    RegisterTimelineNodes();
    using namespace ObjComponentConfig;
    engine::RegisterTypes<NpcBinderSaveData, NpcHoldObjectSaveData, NPCRoleAiStateComponentData,
                          NpcSellSaveData, TalkView, HiddenByPlots>();
    engine::RegisterTypes<NPCIconSaveData, NPCSellView, TestNPC>();
    RegisterPeopleTasks();
    NPCRoleAiStateManager::Share();
    RoomService::Register([]() -> Ref<RoomService> { return SceneAiCtr::Instance(); });
    SceneElement::Make(ComponentClass::NPCRoleAiStateComponent, &NPCRoleAiStateManager::InitObject);
    SceneElement::Make(ComponentClass::NPCIconSave, &NPCIconComponent::InitObject);
    SceneElement::Make(ComponentClass::NpcBinderSave, &NpcBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::NpcSellSave, &NpcSellComponent::InitObject);
}
