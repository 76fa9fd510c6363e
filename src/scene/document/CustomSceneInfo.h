// CustomSceneInfo: the settings of a room: who rules it, who is kept out, and how its voices are carried.
#pragma once

#include "proto/records/MasterData.h"

// Somebody who is kept out.
class BlackName : public Record {
    DESCRIBED(BlackName)

    Text user_id;
    long long end_time = 0; // Unix time, in seconds or milliseconds
};

class CustomSceneInfo : public Record {
    DESCRIBED(CustomSceneInfo)

    Text master_uid;    // the owner
    List<Text> manager; // user ids, as in `forbid`
    List<Shared<BlackName>> black;
    int people_num_limit = 0;
    Text agora_appid, agora_token;
    int forbid_all = 0; // 1: everybody is muted
    List<Text> forbid;  // muted
    Shared<MasterData> master;
    int update_time = 0;
    int room_im = 0; // which of the two voice services: 1 or 2
    Text zego_appid, zego_token, zego_appsign;
    Text wqwgame_url, game_id, tl_need;
    int my_home = 0, join_num = 0;
    Text goods_id;
};
