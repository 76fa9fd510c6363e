// DongTaiMessage: what somebody did with a post of the user's, or answered them.
#pragma once

#include "proto/records/MasterData.h"

class DongTaiMessage : public Record {
    DESCRIBED(DongTaiMessage)

    enum Kind { Mention = 1, Like, Comment, Reply };

    int type = 0;
    Text content; // of the comment or reply
    Text extend;  // leads to the post, or the room
    int create_time = 0;
    Text message_id;
    Shared<MasterData> master; // who did it
    Text type_desc;
    static constexpr int Room = 4;
    int album_type = 0;
    Text album_url; // the post's picture
};

class DongTaiMessageList : public Record {
    DESCRIBED(DongTaiMessageList)

    int page = 0, pageSize = 0, total = 0;
    List<Shared<DongTaiMessage>> list;
};
