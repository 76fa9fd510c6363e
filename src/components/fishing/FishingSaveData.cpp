/*
 * Names the fields of a rod's settings and reads them from JSON.
 */
#include "components/fishing/FishingSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(FishingSegmentItem, Record,
         FIELDS(name, icon, desc, nodetype, localPosition, localRotate, localScale))
DESCRIBE(FishingSaveData, ComponentData, FIELDS(fishingItems))

Shared<FishingSaveData> FishingSaveData::Read(const std::string& text) {
    auto json = Json::Parse(text);
    auto rod = json ? engine::FromJson<FishingSaveData>(*json) : Shared<FishingSaveData>();
    // FishingBinderComponent::Segment uses the first item without asking, so a text that isn't
    // JSON, an empty list or an empty first item must give none here.
    return rod && !rod->fishingItems.empty() && rod->fishingItems.front()
               ? rod
               : Shared<FishingSaveData>();
}

} // namespace ObjComponentConfig
