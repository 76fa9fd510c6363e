// PlazaRecords: who stands on the friends' plaza, and how; and what friends write on each other's boards.
#pragma once

#include "proto/records/MasterData.h"

// How somebody stands there.
class FriendState final : public Record {
    DESCRIBED(FriendState)

    int state_id = 0; // of CFG_Vantor_State_Sys, with the next
    Text state_type_id;
    Text state_content; // what they say
    Text state_name;
    double create_time = 0; // Unix seconds
};

// An avatar's look.
class ModelSetFriend final : public Record {
    DESCRIBED(ModelSetFriend)

    Text mould_wear; // the JSON of a SaveData
    Text mould_body, mould_face;
};

class FruendList final : public Record {
    DESCRIBED(FruendList)

    Text user_id, nickname, cnickname, avatar, remark;
    int is_top = 0, online = 0;
    Shared<FriendState> state;
    Shared<ModelSetFriend> mould;
};

// The user's friends, with how the user stands.
class FriendClassListInfo final : public Record {
    DESCRIBED(FriendClassListInfo)

    int page = 0, pageMax = 0;
    Shared<FriendState> state;
    Shared<ModelSetFriend> mould;
    List<Shared<FruendList>> list;
};

class CommentList final : public Record {
    DESCRIBED(CommentList)

    Text content;
    long long create_time = 0;
    Shared<MasterData> master; // who wrote it
};
