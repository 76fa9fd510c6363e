// MakingFriendProxy: follows people and lets them go. Every button does it here, and whatever shows how two follow each
// other hears MessageTypes::friendFollow then. FollowButton has it all in one.
#pragma once

#include "core/events/EventBus.h"
#include "ui/mvc/BaseProxy.h"

enum class Asking;

class MakingFriendProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MakingFriendProxy)

    // Where it was done.
    enum Source { None, FansList = 1, Feed = 2, Room = 3, Requests = 6 };

    // `act` gets how the two follow each other then, as in MasterData; `refused` runs if nothing changes: the user
    // has been told.
    static void ConcernFriend(const std::string& userid, int source, const Callback<int>& act = {},
                              const std::string& roomid = "", const Callback<>& refused = {});
    // The same, with who one is and what one calls them.
    static void FriendRequst(const std::string& userid, const std::string& callTa,
                             const std::string& remark, int source, const Callback<int>& act = {});
    static void CancelConcernFriend(const std::string& userid, const Callback<int>& act = {},
                                    const Callback<>& refused = {});
    // Several at once: "12,15".
    static void FollowAll(const std::string& uids, Asking how, const Callback<>& done = {},
                          const Callback<>& refused = {});
    // In an answer: how the two follow each other, by what it says and what the user has done since it was asked for.
    static int FollowNow(const std::string& userid, int told);
    static bool IsFollowed(int follow) { return follow == 1 || follow == 3; }
    static bool AreFriends(int follow) { return follow == 3; } // each follows the other

    // Brings a kept record up to date after friendFollow. Calling it twice does no harm.
    template <class Person>
    static void SetFollow(Person& person, int follow) {
        person.fans_num += int(IsFollowed(follow)) - int(IsFollowed(person.follow));
        person.follow = follow;
    }

    // Who follows the user from now on. "" after a lost link: anybody may.
    static constexpr Event<std::string> NewFan{"NewFan"};
    static constexpr int FollowsUser = 2; // part of 3, too
    // The same, after NewFan.
    template <class Person>
    static void SetFan(Person& person) {
        if (person.follow & FollowsUser)
            return;
        person.follow |= FollowsUser;
        ++person.follow_num;
    }
};
