/*
 * Describes a kind of scene and a style as two separate records.
 */
#include "proto/records/SceneTypeData.h"

DESCRIBE(SceneTypeData, Record, FIELDS(scene_type_id, scene_sub_type_id, scene_sub_type_name))
DESCRIBE(SceneStyleData, Record, FIELDS(scene_style_id, scene_style_name))
