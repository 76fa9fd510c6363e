// BuildElementItemData: one of the user's scenes in a list.
#pragma once

#include "proto/records/BaseElementItem.h"
#include "proto/records/SceneTypeData.h"

class BuildElementItemData : public BaseElementItem {
    DESCRIBED(BuildElementItemData)
    BuildElementItemData() { isnullscene = true; }

    void GetElementData(const Json& list) override; // of each model the first one

    bool systemscene = false;
    int buildtype = 0;
    Vector2 buildsize;
    Text sceneid, saveid, room_id;
    List<Shared<SceneTypeData>> scenetypedatas;
    Text scene_home, scene_status, scene_status_name, scene_sort;
    Text scene_source, scene_source_name, scene_score;
};
