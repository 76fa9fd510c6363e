/*
 * Describes the fields of the people records. FollowData and FanData build on UserInfoData and
 * list just what they add, while FriendList stands alone and repeats the shared ones.
 */
#include "social/friends/UserInfoData.h"

DESCRIBE(OtherCircleData, Record, FIELDS(post_id, post_type, album_url, content, create_time))
DESCRIBE(UserInfoData, Record,
         FIELDS(user_id, nickname, cnickname, avatar, remark, follow, is_online))
DESCRIBE(FollowData, UserInfoData, FIELDS(type, is_top, gps, last_time, circle))
DESCRIBE(FanData, UserInfoData, FIELDS(type, remake, is_top, gps, last_time))
DESCRIBE(FriendList, Record,
         FIELDS(user_id, nickname, cnickname, avatar, remark, is_top, online, vip_level, vip_etime,
                circle))
