// JsonChatDataList: a chat message with all that can hang on it: photos, gifts, invitations.
#pragma once

class JsonChat_Master : public Record {
    DESCRIBED(JsonChat_Master)

    Text user_id, nickname, cnickname, avatar;
    int vip_level = 0;
    int vip_etime = 0; // server seconds; -1: for ever
};

// What kind of message it is: `sub_type`.
enum class ChatType {
    normal = 1,
    gongJian,
    kanYiDao,
    zhongZhiJiaSu,
    suoQuShangPing,
    zengSongShangPing, // goods as a gift
    dongtaiFenXiang,
    zhibo,
    yaoQing_Scene,
    zengSong_jb, // coins
    zengSong_zs, // diamonds
    playmate,    // into a team
    yuYing = 97,
    photo,
    video,
};

class JsonChatDataList : public Record {
    DESCRIBED(JsonChatDataList)

    Text message_id;
    int sub_type = 0; // a ChatType
    Shared<JsonChat_Master> master;
    Text content, content_format;
    List<Text> content_params;
    Text extend;      // JSON, by its kind
    int isfrom = 0;   // 0: the user's own
    int received = 0; // 1: its gift was claimed
    std::int64_t create_time = 0;
    Text title;
    int event_type = 0; // 1: a private message
};
