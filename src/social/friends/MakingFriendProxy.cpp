/*
 * Sends requests to follow and unfollow, and spreads the outcome. Requests for one person end in
 * Ask, which hands the server's follow value to the caller, passes it to Tell to be noted and
 * dispatched, and sends ON_FOLLOW_CHANGE last. FollowAll does these steps itself, since it takes
 * no value from its reply. FollowNow uses the noted values to correct later answers.
 */
#include "social/friends/MakingFriendProxy.h"

#include "core/events/MessageTypes.h"
#include "net/http/Meanwhile.h"
#include "social/feed/FeedCall.h"
#include "tasks/Deeds.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(MakingFriendProxy, brask::uikit::BaseProxy)

static PerWorld<Meanwhile<int>> follows;

// Notes the value before dispatching it, so a listener that calls FollowNow already gets the new
// one.
static void Tell(const std::string& whom, int follow) {
    follows->Note(whom, follow);
    Watcher::Dispatch(MessageTypes::friendFollow, whom, follow);
}

int MakingFriendProxy::FollowNow(const std::string& userid, int told) {
    // The note decides whether the user follows, and the answer can only add that the other
    // follows back: 1 noted and 3 told give 1 | (3 & 2) = 3, while 0 noted and 1 told stay 0.
    // Without the max, -1 & 2 would be 2 and invent a fan.
    const int* now = follows->Get(userid);
    // `told` is -1 when the answer doesn't say.
    return now ? *now | (std::max(told, 0) & FollowsUser) : told;
}

static void Ask(const char* path, const SharedCall::Form& form, const Callback<int>& act,
                const Callback<>& refused) {
    auto done = [=, whom = form.at("user_id_f")](const Json& reply) {
        int follow = reply["follow"].AsInt();
        act(follow);
        Tell(whom, follow);
        SendMessage(GameCustomEvent::ON_FOLLOW_CHANGE);
    };
    SharedCall::Ask(path, form, Callback<Json>(done), FeedCall::Undone(refused));
}

static void Follow(const SharedCall::Form& form, const Callback<int>& act,
                   const Callback<>& refused) {
    // The deed is told only after a reply; CancelConcernFriend goes straight to Ask and tells
    // none.
    auto done = [act](int follow) {
        act(follow);
        Deeds::Tell(TaskFunID::FollowOther);
    };
    Ask(PROTOCOLS::friendFollow, form, done, refused);
}

void MakingFriendProxy::ConcernFriend(const std::string& userid, int source,
                                      const Callback<int>& act, const std::string& roomid,
                                      const Callback<>& refused) {
    SharedCall::Form form{{"user_id_f", userid}};
    // None leaves the field out here, whereas FriendRequst sends whatever source it gets.
    if (source != None)
        form["source"] = ToText(source);
    if (!roomid.empty())
        form["room_id"] = roomid;
    Follow(form, act, refused);
}

void MakingFriendProxy::FriendRequst(const std::string& userid, const std::string& callTa,
                                     const std::string& remark, int source,
                                     const Callback<int>& act) {
    Follow({{"user_id_f", userid},
            {"user_remark", callTa},
            {"user_f_remark", remark},
            {"source", source}},
           act, {});
}

void MakingFriendProxy::CancelConcernFriend(const std::string& userid, const Callback<int>& act,
                                            const Callback<>& refused) {
    Ask(PROTOCOLS::friendFollowCancel, {{"user_id_f", userid}}, act, refused);
}

void MakingFriendProxy::FollowAll(const std::string& uids, Asking how, const Callback<>& done,
                                  const Callback<>& refused) {
    auto followed = [=](const Json&) {
        constexpr int following = 1; // also for fans: the next list shows them as friends
        // For "12,15" this makes two dispatches and two deeds, then a single ON_FOLLOW_CHANGE
        // before done runs.
        for (const std::string& id : engine::Split(uids, ",")) {
            Tell(id, following);
            Deeds::Tell(TaskFunID::FollowOther);
        }
        ::SendMessage(GameCustomEvent::ON_FOLLOW_CHANGE);
        done();
    };
    SharedCall::Ask(PROTOCOLS::friendFollowMulti, {{"uids", uids}}, Callback<Json>(followed),
                    FeedCall::Undone(refused), how);
}
