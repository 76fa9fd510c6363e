/*
 * Turns a row of the table of things into a FireworkSaveData, or into nothing if the row has too
 * few parts or no readable place in the hand.
 */
#include "components/fireworks/FireworkSaveData.h"

#include "config/tables/rows/ThingRows.h"
#include "player/RoleBase.h"

#include <algorithm>

namespace ObjComponentConfig {

DESCRIBE(FireworkSaveData, ComponentData,
         FIELDS(icon, desc, cdtime, distance, speft, spefts, bonedata, localPosition, localRotate,
                localScale))

// "6|2.2|firework_spark|firework_sun|firework_rose"
Shared<FireworkSaveData> FireworkSaveData::Read(const CFG_Vantor_item& row) {
    // The example above gives cdtime 6, distance 2.2, speft firework_spark and two spefts.
    // "6|2.2|firework_spark" still passes, with spefts left empty.
    auto parts = engine::Split(row.item_extend, "|");
    auto place = HoldPlace::Read(row.item_skeleton);
    constexpr std::size_t Effects = 3;
    if (parts.size() < Effects || !place)
        return {};
    auto firework = Create<FireworkSaveData>();
    firework->icon = row.item_icon;
    firework->desc = row.item_prefab;
    constexpr int Hour = 3600;
    // Keeps the wait between 0 and an hour: -5 becomes 0, and 9999 becomes 3600.
    firework->cdtime = std::clamp(engine::ToInt(parts[0]), 0, Hour);
    firework->distance = engine::ToFloat(parts[1]);
    firework->speft = parts[2];
    for (std::size_t i = Effects; i < parts.size(); ++i)
        if (!parts[i].empty())
            firework->spefts.push_back(parts[i]);
    firework->bonedata = place->node;
    firework->localPosition = place->position;
    firework->localRotate = place->angles;
    firework->localScale = place->scale;
    return firework;
}

} // namespace ObjComponentConfig
