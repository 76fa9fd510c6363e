/*
 * Ties the NPC code into the engine and the game at start-up. Types are registered with the
 * engine, component classes are given the functions or components that make them, and handlers are
 * hung on rooms and visits. Timelines thus follow the player: a room that opens starts loading its
 * story, and the end of a visit clears it.
 */
#include "npc/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "core/world/Visit.h"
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
#include "npc/timeline/TimeLineManager.h"
#include "npc/timeline/nodes/Classes.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"

void RegisterNpcClasses() {
    RegisterTimelineNodes();
    using namespace ObjComponentConfig;
    engine::RegisterTypes<NpcBinderSaveData, NpcHoldObjectSaveData, NPCRoleAiStateComponentData,
                          NpcSellSaveData, TalkView, HiddenByPlots>();
    engine::RegisterTypes<NPCIconSaveData, NPCSellView, TestNPC>();
    RegisterPeopleTasks();
    // The room's own scene_id picks the story, and the room goes along with it.
    Watcher::On(RoomDoors::Opens, {[](const Shared<RoomData>& room) {
                    // A page lies over a place, whose story goes on.
                    if (RoomDoors::Find(*room).kind != RoomDoors::Kind::Page)
                        TimeLineManager::GetInstance()->StartLoad(room->scene_id, false, room);
                }});
    NPCRoleAiStateManager::Share();
    Visit::Ends(Visit::Doing, [] { TimeLineManager::GetInstance()->Clear(); });
    // Registers a function, not the object: SceneAiCtr::Instance is asked each time the function
    // is called. The written return type turns its result into a Ref<RoomService>.
    RoomService::Register([]() -> Ref<RoomService> { return SceneAiCtr::Instance(); });
    SceneElement::Make(ComponentClass::NPCRoleAiStateComponent, &NPCRoleAiStateManager::InitObject);
    SceneElement::Make(ComponentClass::NPCIconSave, &NPCIconComponent::InitObject);
    PAEditorComponentExtension::MakeWithoutBox<NpcBinderComponent>(ComponentClass::NpcBinderSave);
    PAEditorComponentExtension::Make<NpcSellComponent>(ComponentClass::NpcSellSave,
                                                       {.icon = "chat", .goesOff = true});
}
