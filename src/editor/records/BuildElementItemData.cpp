#include "editor/records/BuildElementItemData.h"

DESCRIBE(BuildElementItemData, BaseElementItem,
         FIELDS(systemscene, buildtype, buildsize, sceneid, saveid, room_id, scene_home,
                scene_status, scene_status_name, scene_sort, scene_source, scene_source_name,
                scene_score))
