/*
 * Takes the key and value pairs that users share, from their state and from the Ext of their user
 * info, and passes them to SharedKeys::Tell with a note of who shared them and when. When somebody
 * is first met, lasting state is told before Ext. For somebody already known, TellNews compares
 * two records and tells only what differs.
 */
#include "room/NetWorkerFennor.h"

#include "core/events/Watcher.h"
#include "player/others/AiController.h"
#include "proto/SyncKeys.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"

DESCRIBE(NetWorkerFennor, Singleton<NetWorkerFennor>)

void NetWorkerFennor::Reconnect() { Watcher::Dispatch("TakeRideReconnect"); }

void NetWorkerFennor::SyncRoom(const Protos::SyncPush& syncPush) {
    if (!syncPush.UserState)
        return;
    for (const auto& [key, value] : syncPush.UserState->Values)
        // Keys that are user ids hold places, which the avatars read.
        if (!AiController::GetInstance()->GetAIUserInfo(key))
            SharedKeys::Tell(key, value, {});
}

// Relies on LastingIn to return only keys that this state holds, as the result of Get is
// dereferenced untested.
static void TellLasting(const Protos::RoomUserInfo& user, Lasting least) {
    if (!user.UserState)
        return;
    const auto& state = user.UserState->Values;
    for (const std::string& key : SharedKeys::LastingIn(state, least))
        SharedKeys::Tell(key, *state.Get(key),
                         {.userId = user.UserInfo->UserId, .isInitial = true});
}

// Ext is parsed as a whole: if it is damaged, a warning is logged and none of its keys are told.
// LeftOut skips only the keys that EndsWithRoom accepts.
static void TellUser(const Protos::UserInfo& user, const SharedBy& by, SetOff setOff) {
    auto ext = Protos::UserInfoExt::Parse(user.Ext);
    if (!ext)
        return Log::Warning("what a user shared is damaged: " + ext.error());
    for (const auto& [key, value] : ext->Values)
        if (setOff == SetOff::Told || !Protos::EndsWithRoom(key))
            SharedKeys::Tell(key, value, by);
}

void NetWorkerFennor::StartRoomAndInitAi(const Protos::RoomUserInfo& user, SetOff setOff) {
    TellLasting(user, Lasting::Yes);
    TellUser(*user.UserInfo, {user.UserInfo->UserId, true}, setOff);
}

// What was set off before is left out: some clients never take it back from the server.
void NetWorkerFennor::ReconnectionRoomAndInitAi(const Protos::RoomUserInfo& user) {
    TellLasting(user, Lasting::Along);
    TellUser(*user.UserInfo, {user.UserInfo->UserId, true}, SetOff::LeftOut);
}

// A value is told if its key is new or its text has changed: from a=1, b=2 to a=1, b=3, c=4, only
// b and c are told. A key that has disappeared is not reported.
void NetWorkerFennor::TellNews(const Protos::RoomUserInfo& before,
                               const Protos::RoomUserInfo& now) {
    auto tell = [&](const std::string& key, const std::string& value, const auto& known) {
        const std::string* last = known.Get(key);
        if (!last || *last != value)
            SharedKeys::Tell(key, value, {.userId = now.UserInfo->UserId, .isLate = true});
    };
    auto oldExt = Protos::UserInfoExt::Parse(before.UserInfo->Ext),
         ext = Protos::UserInfoExt::Parse(now.UserInfo->Ext);
    // Both have to parse, as without the old values there would be nothing to compare with.
    if (oldExt && ext)
        for (const auto& [key, value] : ext->Values)
            tell(key, value, oldExt->Values);
    if (!now.UserState)
        return;
    const auto& state = now.UserState->Values;
    // Stays empty if there was no state before, so that each lasting key then counts as new.
    Map<std::string, std::string> known;
    if (before.UserState)
        known = before.UserState->Values;
    for (const std::string& key : SharedKeys::LastingIn(state))
        if (!SharedKeys::WhoIsAt(key, *state.Get(key)).empty())
            tell(key, *state.Get(key), known);
}

void NetWorkerFennor::UserInfoSyncData(const Protos::UserInfo& userInfo, bool isinit) {
    TellUser(userInfo, {userInfo.UserId, isinit}, SetOff::Told);
}
