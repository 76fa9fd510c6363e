// NPCIconComponent: the icon over somebody of the scene. A tap starts their story, or shows what they sell.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "components/shopping/GeneralBuyComponent.h"

namespace npcIcon {

// Only the first field counts here; the editor keeps the rest.
class NPCICONTimeLineData final : public Record {
    DESCRIBED(NPCICONTimeLineData)
    Text timeLineid; // the line's name
    Text beforeid, beforetaskid;
    int time = 0, priority = 0;
};

class OpenViewData final : public Record {
    DESCRIBED(OpenViewData)
    Text beforeid, beforetaskid, viewName;
    int priority = 0;
};

} // namespace npcIcon

namespace ObjComponentConfig {

class NPCIconSaveData final : public ComponentData {
    DESCRIBED(NPCIconSaveData)

    bool hastimeLine = false;
    List<Shared<npcIcon::NPCICONTimeLineData>> timeLineData; // the first one is told
    bool hasshop = false;
    List<Shared<ShopItem>> shopItems;
    int shopMode = 0; // kept, as the next ones
    List<Shared<npcIcon::OpenViewData>> openViewData;
};

} // namespace ObjComponentConfig

class NPCIconComponent final : public ComponentUniBase<ObjComponentConfig::NPCIconSaveData> {
    DESCRIBED(NPCIconComponent)

    static bool InitObject(const SavedComponent& saved);
    void Play() override;
};
