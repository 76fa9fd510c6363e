/*
 * Describes three party records by their fields; the prices that Coins and Diamonds work out from
 * them aren't fields.
 */
#include "hub/party/PartyRecords.h"

DESCRIBE(PartySceneList, Record,
         FIELDS(scene_id, scene_name, scene_icon, scene_jb, scene_jb_origin, scene_zs,
                scene_zs_origin, free))
DESCRIBE(PartyTab_List_Data, Record,
         FIELDS(tab_id, tab_name, tab_icon, room_type, room_topic, room_tab, room_collect))
DESCRIBE(Party_Rand, Record, FIELDS(free_use, free_max, need_jb, need_zs, user_list))
