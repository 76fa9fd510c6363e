// UserInfoData: somebody in a list of people, follows or fans. `follow` and `type` say how he and the
// signed-in user follow each other, as in MasterData.
#pragma once

// A user's newest post.
class OtherCircleData : public Record {
    DESCRIBED(OtherCircleData)

    Text post_id;
    int post_type = 0;
    Text album_url, content;
    int create_time = 0;
};

class UserInfoData : public Record {
    DESCRIBED(UserInfoData)

    Text user_id, nickname, cnickname, avatar;
    Text remark; // what the signed-in user calls him
    int follow = 0, is_online = 0;
};

class FollowData : public UserInfoData {
    DESCRIBED(FollowData)

    int type = 0, is_top = 0;
    Text gps;          // "longitude|latitude"
    int last_time = 0; // online, Unix seconds
    Shared<OtherCircleData> circle;
};

class FanData : public UserInfoData {
    DESCRIBED(FanData)

    int type = 0;
    Text remake; // as `remark`
    int is_top = 0;
    Text gps;
    int last_time = 0;
};

// A friend, as chat lists them.
class FriendList : public Record {
    DESCRIBED(FriendList)

    Text user_id, nickname, cnickname, avatar, remark;
    int is_top = 0, online = 0, vip_level = 0, vip_etime = 0;
    Shared<OtherCircleData> circle;
};
