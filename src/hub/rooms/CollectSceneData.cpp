/*
 * Describes both records by field name; heart is left out, being set only locally.
 */
#include "hub/rooms/CollectSceneData.h"

DESCRIBE(CollectSceneData, Record,
         FIELDS(room_id, scene_id, scene_name, room_type, scene_banner, scene_icon, room_icon,
                room_name, is_collect, visit_num, zan_num, people_num))
DESCRIBE(CollectSceneList, Record, FIELDS(page, pageSize, total, list))
