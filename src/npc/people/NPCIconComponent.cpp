/*
 * Checks the settings of an icon and reacts to a tap on it: Play starts the first story line if
 * there is one, and otherwise offers the shop's items. InitObject removes null entries before the
 * component is made, because Play uses the entries of both lists without a test.
 */
#include "npc/people/NPCIconComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "core/events/MessageTypes.h"
#include "npc/timeline/TimeLineManager.h"

DESCRIBE(NPCIconComponent, TypedComponent)

namespace npcIcon {
DESCRIBE(NPCICONTimeLineData, Record, FIELDS(timeLineid, beforeid, beforetaskid, time, priority))
DESCRIBE(OpenViewData, Record, FIELDS(beforeid, beforetaskid, viewName, priority))
} // namespace npcIcon

namespace ObjComponentConfig {
DESCRIBE(NPCIconSaveData, ComponentData,
         FIELDS(hastimeLine, timeLineData, hasshop, shopItems, shopMode, openViewData))
}

bool NPCIconComponent::InitObject(const SavedComponent& saved) {
    constexpr float FadeTime = 3;
    auto settings = saved.record.As<Data>();
    if (!settings || !saved.box || !saved.icon)
        return false;
    std::erase(settings->timeLineData, nullptr);
    std::erase(settings->shopItems, nullptr);
    return PAEditorComponentExtension::InitObject<NPCIconComponent>(ComponentClass::NPCIconSave,
                                                                    saved, {.fadeTime = FadeTime});
}

void NPCIconComponent::Play() {
    EnterClickTriggerExit(); // the next tap counts, too
    // The flag alone isn't enough: with an empty list, the tap goes on to the shop.
    if (data->hastimeLine && !data->timeLineData.empty())
        return TimeLineManager::GetInstance()->StartTalk(data->timeLineData[0]->timeLineid);
    if (!data->hasshop || data->shopItems.empty())
        return;
    std::string ids;
    // Each id is put before those so far: items a, b and c give c,b,a.
    for (const auto& item : data->shopItems)
        ids = std::string(item->id) + (ids.empty() ? "" : ",") + ids; // the last of them first
    Watcher::Dispatch(MessageTypes::ShowCommodityShowcase, ids);
}
