/*
 * Tells the Record base which fields a room's scene document has, from its ids to its placed
 * elements.
 */
#include "scene/document/CustomScenesData.h"

DESCRIBE(CustomScenesData, Record,
         FIELDS(scene_id, scene_id_origin, scene_type_id, scene_x, scene_y, scene_prefab,
                scene_prefab_md5, scene_light, scene_hp_type, scene_hp, element_data, scene_data,
                agora_token, agora_appid, scene_hp_size, element_size, manager, scene_version,
                my_scene))
