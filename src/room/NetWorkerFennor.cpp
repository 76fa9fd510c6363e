#include "room/NetWorkerFennor.h"

#include "core/events/Watcher.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"

#include <algorithm>

DESCRIBE(NetWorkerFennor, Singleton<NetWorkerFennor>)

void NetWorkerFennor::Reconnect() { Watcher::Dispatch("TakeRideReconnect"); }

void NetWorkerFennor::SyncRoom(const Protos::SyncPush& syncPush) {
    if (!syncPush.UserState)
        return;
    for (const auto& [key, value] : syncPush.UserState->Values)
        if (!AiController::GetInstance()->GetAi(key)) // places are for the avatars
            SharedKeys::Tell(key, value, {});
}

// What people may still be at when the user comes. All else that the room remembers is over.
static bool IsLasting(std::string_view key) {
    static constexpr auto lasting = {"SinglePersonActionSync_", "DoublePersonActionSync_",
                                     "RopeRoomSync_",           "TakeRideSync_",
                                     "DrawPointClient",         "WriteCharClient",
                                     "BasketBallInput",         "BasketballTarget",
                                     "PushDoublePersonAction",  "FpsWeapon",
                                     "FpsAnimatorState",        "SkierAniamtorControl",
                                     "SkierTransform",          "PushShapeShift"};
    return std::ranges::any_of(lasting, [&](const char* start) { return key.starts_with(start); });
}

void NetWorkerFennor::StartRoomAndInitAi(const Protos::RoomUserInfo& user) {
    if (user.UserState)
        for (const auto& [key, value] : user.UserState->Values)
            if (IsLasting(key))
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
