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

template <class M>
static std::string SenderOf(const std::string& value) {
    return M::Parse(value).value_or(M()).Userid;
}

std::string NetWorkerFennor::WhoIsAt(const std::string& key, const std::string& value) {
    if (key == "PushDoublePersonAction")
        return Protos::SendPlayerInter::Parse(value).value_or(Protos::SendPlayerInter()).SendUserID;
    if (key == "PushShapeShift")
        return SenderOf<Protos::ShapeShiftSync>(value);
    if (key == "BasketBallInput")
        return SenderOf<Protos::BasketBallInput>(value);
    if (key == "SkierAniamtorControl")
        return SenderOf<Protos::SkierAniamtorControl>(value);
    if (key == "SkierTransform")
        return SenderOf<Protos::SkierTransform>(value);
    for (std::string_view start :
         {"SinglePersonActionSync_", "DoublePersonActionSync_", "RopeRoomSync_", "TakeRideSync_"})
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

// What people may still be at when the user comes. All else that the room remembers is over. Servers keep no order, but
// a place on a board needs the board.
static std::vector<std::string> LastingKeys(const Map<std::string, std::string>& values) {
    std::vector<std::string> keys;
    for (const char* start :
         {"SinglePersonActionSync_", "DoublePersonActionSync_", "RopeRoomSync_", "TakeRideSync_",
          "BasketBallInput", "BasketballTarget", "PushDoublePersonAction", "FpsWeapon",
          "FpsAnimatorState", "SkierAniamtorControl", "SkierTransform", "PushShapeShift"})
        for (const auto& [key, value] : values)
            if (key.starts_with(start))
                keys.push_back(key);
    return keys;
}

void NetWorkerFennor::StartRoomAndInitAi(const Protos::RoomUserInfo& user) {
    if (user.UserState)
        for (const std::string& key : LastingKeys(user.UserState->Values))
            SharedKeys::Tell(key, *user.UserState->Values.Get(key), {user.UserInfo->UserId, true});
    UserInfoSyncData(*user.UserInfo, true);
}

void NetWorkerFennor::ReconnectionRoomAndInitAi(const Protos::RoomUserInfo& user) {
    if (user.UserState)
        for (const char* key : {"FpsWeapon", "FpsAnimatorState"})
            if (const std::string* value = user.UserState->Values.Get(key))
                SharedKeys::Tell(key, *value, {user.UserInfo->UserId, true});
    UserInfoSyncData(*user.UserInfo, true);
}

static void TellNew(const std::string& key, const Map<std::string, std::string>& before,
                    const Map<std::string, std::string>& now, const std::string& userId) {
    const std::string *known = before.Get(key), *value = now.Get(key);
    if (!known || *known != *value)
        SharedKeys::Tell(key, *value, {userId, false});
}

void NetWorkerFennor::TellNews(const Protos::RoomUserInfo& before,
                               const Protos::RoomUserInfo& now) {
    const std::string& userId = now.UserInfo->UserId;
    auto oldExt = Protos::UserInfoExt::Parse(before.UserInfo->Ext),
         ext = Protos::UserInfoExt::Parse(now.UserInfo->Ext);
    if (oldExt && ext)
        for (const auto& [key, value] : ext->Values)
            TellNew(key, oldExt->Values, ext->Values, userId);
    if (!now.UserState)
        return;
    const auto& state = now.UserState->Values;
    for (const std::string& key : LastingKeys(state))
        if (!WhoIsAt(key, *state.Get(key)).empty())
            TellNew(key,
                    before.UserState ? before.UserState->Values : Map<std::string, std::string>(),
                    state, userId);
}

void NetWorkerFennor::UserInfoSyncData(const Protos::UserInfo& userInfo, bool isinit) {
    auto ext = Protos::UserInfoExt::Parse(userInfo.Ext);
    if (!ext)
        return Log::Warning("what a user shared is damaged: " + ext.error());
    for (const auto& [key, value] : ext->Values)
        SharedKeys::Tell(key, value, {userInfo.UserId, isinit});
}
