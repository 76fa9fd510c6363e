// RoomService: a feature that minds who and what is in the room: vehicles, chat, games. Its area says in
// Classes.cpp where to find it:
//
//   RoomService::Register([]() -> Ref<RoomService> { return VehicleManager::GetInstance(); });
#pragma once

#include "proto/records/MSceneType.h"

namespace Protos {
struct RoomInfo;
struct SyncPush;
} // namespace Protos

class RoomService {
public:
    using Finder = Ref<RoomService> (*)(); // none: it isn't there just now
    static void Register(Finder finder);
    // One that fails stops no other.
    static void EachOne(const std::function<void(RoomService&)>& tell);

    virtual ~RoomService() = default;

    // The user is in. `isReconnect`: again, in a game that was restored.
    virtual void RoomJoinOk(const Shared<Protos::RoomInfo>&, bool /*isReconnect*/) {}
    virtual void UserLevel(const std::string& /*userId*/) {}
    virtual void SyncPush(const Protos::SyncPush&) {}
    virtual void RoomLevel() {} // the user is out
    // A game of this kind is being played: after a lost link it is restored, not entered anew.
    virtual bool IsPlaying(MSceneType) const { return false; }
    virtual void RestoreFailed(MSceneType) {}         // the server has given the user's game up
    virtual bool IsUnderWay() const { return false; } // who leaves now ends a game for themselves

    static bool IsAnyPlaying(MSceneType type);
    static bool IsAnyUnderWay();
};
