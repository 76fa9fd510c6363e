// JsonUserInfoData: all that pages tell of somebody: who they are, how they look, and what the user has to do with
// them.
#pragma once

namespace VantaClient {
class UserClothElementData;
}

class JsonUserInfo_Mould final : public Record {
    DESCRIBED(JsonUserInfo_Mould)

    Text mould_face, mould_body;
    Text mould_wear; // for CustomManager::CreatePlayer; "" when there is no avatar to show
    int mould_gender = 0;
    List<Shared<VantaClient::UserClothElementData>> element_data;
};

class JsonUserInfoData final : public Record {
    DESCRIBED(JsonUserInfoData)

    Text user_id, nickname, cnickname, avatar;
    int age = 0, gender = 0;
    Text country, city, province;
    int follow = 0; // how the signed-in user and this one follow each other, as in MasterData
    int is_self = 0;
    int zan_num = 0, follow_num = 0,
        fans_num = 0; // likes of all, whom they follow, who follows them
    Text mould_id;
    Shared<JsonUserInfo_Mould> mould;
    Text scene_id;
    int scene_num = 0, circle_num = 0; // scenes and posts
    int online = 0;
    int is_star = 0;            // 1: the signed-in user has liked this page
    std::int64_t last_time = 0; // online, Unix seconds
    // Where they are: the room as it was made, its name, and as it runs.
    Text room, room_name, room_server;
    int zan_num_user = 0; // likes of this page
    int vip_level = 0, vip_etime = 0, vip_growth = 0;
    Text gps;                         // "longitude|latitude"; "" when they don't tell
    Text tags;                        // ids of CFG_Vantor_Tag, with commas
    Text home_scene_id, home_room_id; // "" when their home isn't open to others
    int user_level = 0, total_time = 0;
    Text voice;       // the sound file of their voice card
    int in_black = 0; // 1: they have blocked the signed-in user
};
