/*
 * Reads scenes from a JSON list into two maps, one by model and one by element.
 */
#include "editor/records/BuildElementItemData.h"

DESCRIBE(BuildElementItemData, BaseElementItem,
         FIELDS(systemscene, buildtype, buildsize, sceneid, saveid, room_id, scenetypedatas,
                scene_home, scene_status, scene_status_name, scene_sort, scene_source,
                scene_source_name, scene_score))

void BuildElementItemData::GetElementData(const Json& list) {
    for (const Json& json : list.Items()) {
        auto element = engine::FromJson<buildelementdata>(json);
        // Unreadable entries are skipped. So is a model that is already there, even from an
        // earlier call, and then it's missing from both maps.
        if (!element || elementdatas.contains(engine::ToInt(element->model_id)))
            continue;
        elementdatas[engine::ToInt(element->model_id)] = element;
        elementkeydatas[element->element_id] = element;
    }
}
