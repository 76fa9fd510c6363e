// RoomData: a room, as the lists of rooms carry it.
#pragma once

#include "proto/records/MasterData.h"

#include <cstdint>

class RoomData : public Record {
    DESCRIBED(RoomData)

    int scene_hp_type = 0; // light of a scene bundle: 1 baked, 2 not
    Text scene_hp;         // the scene bundle; "" for rooms that users built
    Text scene_bg;
    Text room_id;
    Text scene_id;
    Text user_id; // the owner
    Text room_name, room_icon, room_desc;
    Shared<MasterData> master;
    int zan_num = 0, comment_num = 0, people_num = 0;
    int room_type = 0; // see MSceneType
    int room_sub_type = 0;
    int room_topic_id = 0;
    int visit_num = 0;
    int is_stared = 0;
    int room_recommend = 0; // 2: recommended
    int is_collect = 0;
    int my_home = 0;
    int room_system = 0, room_category = 0;
    int user_count = 0;
    List<Shared<MasterData>> user_list; // some of those inside
    Text invite_sceneid;                // the room to join instead, if any
    std::uint64_t TeamId = 0;
    Text Jcode = "";
    Text stageId = "";
    int vip_limit = 0; // the lowest VIP level allowed in
};
