#include "room/NetWorkerFennor.h"

#include "core/events/Watcher.h"
#include "player/others/AiController.h"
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
        if (!AiController::GetInstance()->GetAi(key)) // places are for the avatars
            SharedKeys::Tell(key, value, {});
}

static void TellLasting(const Protos::RoomUserInfo& user, Lasting least) {
    if (!user.UserState)
        return;
    const auto& state = user.UserState->Values;
    for (const std::string& key : SharedKeys::LastingIn(state, least))
        SharedKeys::Tell(key, *state.Get(key),
                         {.userId = user.UserInfo->UserId, .isInitial = true});
}

void NetWorkerFennor::StartRoomAndInitAi(const Protos::RoomUserInfo& user) {
    TellLasting(user, Lasting::Yes);
    UserInfoSyncData(*user.UserInfo, true);
}

void NetWorkerFennor::ReconnectionRoomAndInitAi(const Protos::RoomUserInfo& user) {
    TellLasting(user, Lasting::Along);
    UserInfoSyncData(*user.UserInfo, true);
}

void NetWorkerFennor::TellNews(const Protos::RoomUserInfo& before,
                               const Protos::RoomUserInfo& now) {
    auto tell = [&](const std::string& key, const std::string& value, const auto& known) {
        const std::string* last = known.Get(key);
        if (!last || *last != value)
            SharedKeys::Tell(key, value, {.userId = now.UserInfo->UserId, .isLate = true});
    };
    auto oldExt = Protos::UserInfoExt::Parse(before.UserInfo->Ext),
         ext = Protos::UserInfoExt::Parse(now.UserInfo->Ext);
    if (oldExt && ext)
        for (const auto& [key, value] : ext->Values)
            tell(key, value, oldExt->Values);
    if (!now.UserState)
        return;
    const auto& state = now.UserState->Values;
    Map<std::string, std::string> known;
    if (before.UserState)
        known = before.UserState->Values;
    for (const std::string& key : SharedKeys::LastingIn(state))
        if (!SharedKeys::WhoIsAt(key, *state.Get(key)).empty())
            tell(key, *state.Get(key), known);
}

void NetWorkerFennor::UserInfoSyncData(const Protos::UserInfo& userInfo, bool isinit) {
    auto ext = Protos::UserInfoExt::Parse(userInfo.Ext);
    if (!ext)
        return Log::Warning("what a user shared is damaged: " + ext.error());
    for (const auto& [key, value] : ext->Values)
        SharedKeys::Tell(key, value, {userInfo.UserId, isinit});
}
