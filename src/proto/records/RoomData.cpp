/*
 * Describes a room with its master and user_list as nested MasterData. Kinds such as room_type are
 * plain ints, so values outside MSceneType can be held too.
 */
#include "proto/records/RoomData.h"

DESCRIBE(RoomData, Record,
         FIELDS(scene_hp_type, scene_hp, scene_bg, room_id, scene_id, user_id, room_name, room_icon,
                room_desc, master, zan_num, comment_num, people_num, room_type, room_sub_type,
                room_topic_id, visit_num, is_stared, room_recommend, is_collect, my_home,
                room_system, room_category, user_count, user_list, invite_sceneid, TeamId, Jcode,
                stageId, vip_limit))
