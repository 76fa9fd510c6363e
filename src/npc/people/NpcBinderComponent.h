// NpcBinderComponent: a placed person who lives in a scene. NPCManager makes the avatar once the user comes near.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "npc/ai/PartolPath.h"

namespace ObjComponentConfig {

class NpcHoldObjectSaveData final : public ComponentData {
    DESCRIBED(NpcHoldObjectSaveData)

    Text icon, prefabPath, prefabname;
    int holdPosiiton = 0; // as a HoldObjectSaveData's
    Vector3 LocalPosition, LocalRotate, LocalScale;
};

// What isn't explained is only kept for the editor.
class NpcBinderSaveData final : public ComponentData {
    DESCRIBED(NpcBinderSaveData)

    Text mould_name;
    Text mould_id;      // the look
    Text NpcConfigName; // a tree of content/behaviours that says what they do
    Text NpcConfigData;
    int gender = 1; // 0: male
    int NpcType = 0;
    bool CanMove = false, AutoMove = false; // see NPCController
    Shared<NPCCustomData> nPCCustomData = Create<NPCCustomData>();
    Text ActionName;
    Text ActionInfo; // the clip of what they do there
    List<Shared<NpcHoldObjectSaveData>> npcHoldObjectSaveDatas;
};

} // namespace ObjComponentConfig

class NpcBinderComponent final : public ComponentUniBase<ObjComponentConfig::NpcBinderSaveData> {
    DESCRIBED(NpcBinderComponent)

    void InitComplete() override;
};
