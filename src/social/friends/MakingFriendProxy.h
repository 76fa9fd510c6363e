// MakingFriendProxy: follows people and lets them go.
#pragma once

#include "ui/mvc/BaseProxy.h"

class MakingFriendProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MakingFriendProxy)

    // Where it was done.
    enum Source { FansList = 1, Room = 3, Requests = 6 };

    // `act` gets how the two follow each other then, as in MasterData.
    static void ConcernFriend(const std::string& userid, int source, const Callback<int>& act,
                              const std::string& roomid);
    static void CancelConcernFriend(const std::string& userid, const Callback<int>& act);
};
