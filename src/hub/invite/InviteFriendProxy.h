// InviteFriendProxy: whom the user may ask into their room, and the invitation.
#pragma once

class FanData;
class FollowData;

class InviteFriendProxy {
public:
    // The number is that of all pages. An empty `uid` is the signed-in user.
    static void GetFriendList(int page, int pageSize, int type,
                              const Callback<List<Shared<FollowData>>, int>& callback,
                              const std::string& uid, const Callback<Json>& failed = {});
    static void GetFanList(int page, int pageSize,
                           const Callback<List<Shared<FanData>>, int>& callback,
                           const std::string& uid, const Callback<Json>& failed = {});
    static void SetFriendInvite(const std::string& userId, const std::string& room_id,
                                const std::string& id, const Callback<>& done,
                                const Callback<Json>& failed);
};
