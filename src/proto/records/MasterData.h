// MasterData: the user who wrote a post or owns a room, as lists and comments carry them.
#pragma once

class MasterData : public Record {
    DESCRIBED(MasterData)

    Text user_id;
    Text nickname;
    Text cnickname;
    Text avatar;    // the address of the head picture
    int follow = 0; // how the signed-in user and this one follow each other
    int vip_level = 0;
    int vip_etime = 0; // Unix seconds; -1: for ever
};
