/*
 * Describes a user's scene, a scene kind and a scene style. The last two have the same fields as
 * SceneTypeData and SceneStyleData.
 */
#include "proto/records/SceneListData.h"

DESCRIBE(SceneListData, Record,
         FIELDS(scene_id, room_id, scene_type_id, scene_sub_type_id, scene_name, scene_home,
                scene_desc, scene_icon, scene_status, scene_status_name, scene_sort, scene_source,
                scene_source_name, scene_score, is_new, visit_num))
DESCRIBE(SceneTypesData, Record, FIELDS(scene_type_id, scene_sub_type_id, scene_sub_type_name))
DESCRIBE(SceneStypleIDData, Record, FIELDS(scene_style_id, scene_style_name))
