/*
 * Tells the Record base which fields make up a room's settings and each entry of its black list.
 */
#include "scene/document/CustomSceneInfo.h"

DESCRIBE(BlackName, Record, FIELDS(user_id, end_time))
DESCRIBE(CustomSceneInfo, Record,
         FIELDS(master_uid, manager, black, people_num_limit, agora_appid, agora_token, forbid_all,
                forbid, master, update_time, room_im, zego_appid, zego_token, zego_appsign,
                wqwgame_url, game_id, tl_need, my_home, join_num, goods_id))
