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

// Tweens and songs go by the server's clock, so nobody needs to be told of them.
void NetWorkerFennor::StartRoomAndInitAi(const Protos::RoomUserInfo& user) {
    if (user.UserState)
        for (const auto& [key, value] : user.UserState->Values)
            if (key != std::string(user.UserInfo->UserId) &&
                !key.starts_with("TweenComponentSync_") && !key.starts_with("MusicRoomSync_") &&
                !key.starts_with("UserAnis"))
                SharedKeys::Tell(key, value, {user.UserInfo->UserId, true});
    UserInfoSyncData(*user.UserInfo, true);
}

void NetWorkerFennor::ReconnectionRoomAndInitAi(const Protos::RoomUserInfo& user) {
    if (user.UserState)
        for (const char* key : {"FpsWeapon", "FpsAnimatorState"})
            if (const std::string* value = user.UserState->Values.Get(key))
                SharedKeys::Tell(key, *value, {user.UserInfo->UserId, true});
    UserInfoSyncData(*user.UserInfo, true);
}

void NetWorkerFennor::UserInfoSyncData(const Protos::UserInfo& userInfo, bool isinit) {
    auto ext = Protos::UserInfoExt::Parse(userInfo.Ext);
    if (!ext)
        return Log::Warning("what a user shared is damaged: " + ext.error());
    for (const auto& [key, value] : ext->Values)
        SharedKeys::Tell(key, value, {userInfo.UserId, isinit});
}
