// JsonMessageMineData: a page of the inbox, as the server sends it, and its rows.
#pragma once

ENUM(MessagePageType, Messages = 1, Notifications) // the inbox's two tabs

// What a row of the inbox stands for; also the `event_type` of what the server pushes.
ENUM(MessageMineType, HaoYou = 1, MoShengRen, LaiFang, FenSi, HuDong, HuoDong, XiTong, GongNeng)

class JsonMessageMineList final : public Record {
    DESCRIBED(JsonMessageMineList)

    int type = 0;     // a MessageMineType
    int sub_type = 0; // of the last message: a ChatType
    Text icon_url;
    Text content, content_format; // the last message
    List<Text> content_params;
    std::int64_t create_time = 0; // server seconds
    int noread = 0;
    Text user_id; // with whom, for HaoYou; others are one of their kind
    Text title;
    int nodisturb = 0; // 1: muted
    int sort = 0;      // pinned, unless 0
    int isfrom = 0;    // 1: the last message came from them
    int is_online = 0;
    int received = 0;
    bool isOnlyHere = false; // the server doesn't have this row
};

class JsonMessageMineData final : public Record {
    DESCRIBED(JsonMessageMineData)

    int page = 0, pageSize = 0, total = 0;
    int pageMax = 0; // worked out here
    List<Shared<JsonMessageMineList>> list;
};
