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

std::string NetWorkerFennor::WhoIsAt(const std::string& key, const std::string& value) {
    if (key == "PushDoublePersonAction")
        return Protos::SendPlayerInter::Parse(value).value_or(Protos::SendPlayerInter()).SendUserID;
    if (key == "PushShapeShift")
        return Protos::ShapeShiftSync::Parse(value).value_or(Protos::ShapeShiftSync()).Userid;
    for (std::string_view start :
         {"SinglePersonActionSync_", "DoublePersonActionSync_", "RopeRoomSync_"})
        if (key.starts_with(start))
            return key.substr(start.size());
    return "";
}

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

static void TellNew(const Map<std::string, std::string>& before,
                    const Map<std::string, std::string>& now, const std::string& userId,
                    bool (*isHeard)(const std::string& key, const std::string& value)) {
    for (const auto& [key, value] : now)
        if (const std::string* known = before.Get(key);
            (!known || *known != value) && isHeard(key, value))
            SharedKeys::Tell(key, value, {userId, false});
}

void NetWorkerFennor::TellNews(const Protos::RoomUserInfo& before,
                               const Protos::RoomUserInfo& now) {
    const std::string& userId = now.UserInfo->UserId;
    auto oldExt = Protos::UserInfoExt::Parse(before.UserInfo->Ext),
         ext = Protos::UserInfoExt::Parse(now.UserInfo->Ext);
    if (oldExt && ext)
        TellNew(oldExt->Values, ext->Values, userId,
                [](const std::string&, const std::string&) { return true; });
    if (now.UserState)
        TellNew(before.UserState ? before.UserState->Values : Map<std::string, std::string>(),
                now.UserState->Values, userId,
                [](const std::string& key, const std::string& value) {
                    return !WhoIsAt(key, value).empty();
                });
}

void NetWorkerFennor::UserInfoSyncData(const Protos::UserInfo& userInfo, bool isinit) {
    auto ext = Protos::UserInfoExt::Parse(userInfo.Ext);
    if (!ext)
        return Log::Warning("what a user shared is damaged: " + ext.error());
    for (const auto& [key, value] : ext->Values)
        SharedKeys::Tell(key, value, {userInfo.UserId, isinit});
}
