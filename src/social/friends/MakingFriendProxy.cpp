#include "social/friends/MakingFriendProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(MakingFriendProxy, brask::uikit::BaseProxy)

static void Ask(const char* path, const SharedCall::Form& form, const Callback<int>& act) {
    SharedCall::Ask(path, form, [act](const Json& reply) { act(reply["follow"].AsInt()); },
                    {&SharedCall::Ignore});
}

void MakingFriendProxy::ConcernFriend(const std::string& userid, int source,
                                      const Callback<int>& act, const std::string& roomid) {
    SharedCall::Form form{{"user_id_f", userid}, {"source", source}};
    if (!roomid.empty())
        form["room_id"] = roomid;
    Ask(PROTOCOLS::friendFollow, form, act);
}

void MakingFriendProxy::CancelConcernFriend(const std::string& userid, const Callback<int>& act) {
    Ask(PROTOCOLS::friendFollowCancel, {{"user_id_f", userid}}, act);
}
