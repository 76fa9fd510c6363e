/*
 * Readies a placed person once its record is loaded: the placeholder child goes, the record is
 * tidied, and record and node are handed to NPCManager.
 */
#include "npc/people/NpcBinderComponent.h"

#include "npc/people/NPCManager.h"

DESCRIBE(NpcBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(NpcHoldObjectSaveData, ComponentData,
         FIELDS(icon, prefabPath, prefabname, holdPosiiton, LocalPosition, LocalRotate, LocalScale))
DESCRIBE(NpcBinderSaveData, ComponentData,
         FIELDS(mould_name, mould_id, NpcConfigName, NpcConfigData, gender, NpcType, CanMove,
                AutoMove, nPCCustomData, ActionName, ActionInfo, npcHoldObjectSaveDatas))
} // namespace ObjComponentConfig

void NpcBinderComponent::InitComplete() {
    TypedComponent::InitComplete();
    if (auto placeholder = ThisNode().Find("Model"))
        Destroy(placeholder);
    // Null entries go before the record is handed on, so the list that NPCManager gets holds none.
    std::erase(data->npcHoldObjectSaveDatas, nullptr);
    NPCManager::GetInstance()->AddNpc(data, &ThisNode());
}
