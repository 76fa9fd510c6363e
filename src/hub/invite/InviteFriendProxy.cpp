/*
 * Builds the forms for the two lists of people and for the invitation, and turns the replies into
 * typed callbacks. Both lists go through ReadPeople, as their replies have the same shape.
 */
#include "hub/invite/InviteFriendProxy.h"

#include "net/http/SharedCall.h"
#include "social/friends/UserInfoData.h"

using SharedCall::Ask;
using SharedCall::Form;

template <class R>
static Callback<Json> ReadPeople(const Callback<List<Shared<R>>, int>& callback) {
    // Captures the callback by value, since the reply comes after the caller's reference may be
    // gone. Fans, too, are read from the key "friend".
    return [callback](const Json& reply) {
        const Json& people = reply["friend"];
        callback(SharedCall::Rows<R>(people["list"]), people["total"].AsInt());
    };
}

void InviteFriendProxy::GetFriendList(int page, int pageSize, int type,
                                      const Callback<List<Shared<FollowData>>, int>& callback,
                                      const std::string& uid, const Callback<Json>& failed) {
    Form form = {
        {"page", ToText(page)}, {"pageSize", ToText(pageSize)}, {"order_type", ToText(type)}};
    // Without a uid the key is left out of the form, not sent empty.
    if (!uid.empty())
        form["uid"] = uid;
    Ask(PROTOCOLS::friendFollowList, form, ReadPeople(callback), failed, Asking::Quiet);
}

void InviteFriendProxy::GetFanList(int page, int pageSize,
                                   const Callback<List<Shared<FanData>>, int>& callback,
                                   const std::string& uid, const Callback<Json>& failed) {
    Form form = {{"page", ToText(page)}, {"pageSize", ToText(pageSize)}};
    if (!uid.empty())
        form["uid"] = uid;
    Ask(PROTOCOLS::friendFansList, form, ReadPeople(callback), failed, Asking::Quiet);
}

void InviteFriendProxy::SetFriendInvite(const std::string& userId, const std::string& room_id,
                                        const std::string& id, const Callback<>& done,
                                        const Callback<Json>& failed) {
    // Two different room ids go out: InviteFriendUI passes its sceneId as room_id and its
    // curroomid as room_id_origin. The reply's content is dropped, and done() just tells that it
    // came.
    Ask(
        PROTOCOLS::roomFriendInvite,
        {{"uid", userId}, {"room_id", room_id}, {"room_id_origin", id}},
        [done](const Json&) { done(); }, failed);
}
