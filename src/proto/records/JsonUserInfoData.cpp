/*
 * Describes a user's page and the avatar nested in it. The header only declares
 * UserClothElementData, so its full type is included here, where the list of such elements is
 * described.
 */
#include "proto/records/JsonUserInfoData.h"

#include "proto/records/UserClothElementData.h"

DESCRIBE(JsonUserInfo_Mould, Record,
         FIELDS(mould_face, mould_body, mould_wear, mould_gender, element_data))
DESCRIBE(JsonUserInfoData, Record,
         FIELDS(user_id, nickname, cnickname, avatar, age, gender, country, city, province, follow,
                is_self, zan_num, follow_num, fans_num, mould_id, mould, scene_id, scene_num,
                circle_num, online, is_star, last_time, room, room_name, room_server, zan_num_user,
                vip_level, vip_etime, vip_growth, gps, tags, home_scene_id, home_room_id,
                user_level, total_time, voice, in_black))
