// RoomSync: the room that the user is in. It asks the server to let the user in, tells every service
// of the room who and what is there, and comes back after a lost link.
//
//   RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType(room->room_type), true);
#pragma once

#include "core/Singleton.h"
#include "core/events/Watcher.h"
#include "proto/records/MSceneType.h"

class RoomData;
struct RoomKind;
namespace Protos {
struct RoomInfo;
struct RoomUserInfo;
struct SyncPush;
} // namespace Protos

class RoomSync final : public Singleton<RoomSync> {
    DESCRIBED(RoomSync)

    static constexpr Event<std::string> ptroomid{"ptroomid"}; // the server's room; "" after leaving

    // Without `isjoin` the room is only remembered, for a game that is to be restored.
    void RoomJoin(const Shared<RoomData>& roomData, const std::string& sceneid, MSceneType roomtype,
                  bool isjoin);
    void RoomJoin(const std::string& roomid, const std::string& sceneid, MSceneType roomtype);
    void RoomLevel(); // leaves, also when there is no room

    // -- What the server answers and pushes ------------------------------------------------------------
    struct Entering {
        bool isReconnect = false;
        bool issync = true; // the user's avatar stands by itself, so its place is shared
    };
    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, const Entering& how);
    bool IsOutdated(const std::string& sceneid); // each answer, once: another room is wanted by now
    void Refused(const std::string& why);
    void UserComIn(const Shared<Protos::RoomUserInfo>& roomUserInfo);
    void UserLevel(const std::string& userid);
    void SyncPush(const Protos::SyncPush& syncPush);
    void Reconnection(); // after each login: back to the room, if there was one

    // -- Questions -------------------------------------------------------------------------------------
    bool IsInRoom() const { return curroomid.IsSet(); }
    Shared<RoomData> room_Data() const; // of the last attempt to join
    Shared<RoomData> GetRoomData();     // none in the hub
    bool IsAtHome();                    // in the user's own home
    MSceneType GetSceneType() const { return mSceneType; }
    const RoomKind& Kind() const;
    Ref<Node> GetAiBornPosition(); // none without one
    int GetCameraTimeline();       // 1: the room's opening is still to be shown
    bool IsVertical();
    bool NotSpecialGameScene() const;

    int rolecount = 0; // people in the room, the user among them
    Text temproomid;   // asked for
    Text curroomid;    // joined; unset outside rooms
    Text tempsceneid, cursceneid;
    Text sceneId;                    // the server's own room, and the name of its voice channel
    Callback<bool> callbackRoomJion; // once, after the next join
    List<Shared<Protos::RoomUserInfo>> ListRoomUserInfo; // the others

private:
    bool StartJoin(const std::string& roomid, const std::string& sceneid, MSceneType roomtype);
    void Compare(const Protos::RoomInfo& roomInfo);
    bool IsHere(const std::string& userid) const;

    double askedAt_ = 0;
    int unanswered_ = 0;        // requests over this link
    bool isComingBack_ = false; // into the room in which the user was when the link went
    MSceneType mSceneType = MSceneType::DEF;
    Shared<RoomData> m_roomData;
};
