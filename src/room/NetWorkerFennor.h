// NetWorkerFennor: hands what the users of a room share to the features that it is for; see SharedKeys.h.
#pragma once

#include "core/Singleton.h"

namespace Protos {
struct RoomInfo;
struct RoomUserInfo;
struct SyncPush;
struct UserInfo;
} // namespace Protos

// Films and effects: see Protos::SyncKey.
enum class SetOff { Told, LeftOut };

class NetWorkerFennor final : public Singleton<NetWorkerFennor> {
    DESCRIBED(NetWorkerFennor)

    void Reconnect(); // a new link to the game server is being made
    void SyncRoom(const Protos::SyncPush& syncPush);

    // What somebody shared before: all of it for those who were there first, little for others.
    void StartRoomAndInitAi(const Protos::RoomUserInfo& roomUserInfo, SetOff setOff = SetOff::Told);
    void ReconnectionRoomAndInitAi(const Protos::RoomUserInfo& roomUserInfo);
    // What they began and ended unheard, and changed on themselves.
    void TellNews(const Protos::RoomUserInfo& before, const Protos::RoomUserInfo& now);
    void UserInfoSyncData(const Protos::UserInfo& userInfo, bool isinit);
};
