// HotfixGameProcedure: rooms whose game only the scripts of an update know. They say which these are, and play there:
//
//   local HotfixRoomsInfo = class("HotfixRoomsInfo")
//   function HotfixRoomsInfo.ScenePackageDict() return {[400] = "chess"} end
//   local HotfixGameProcedure = class("HotfixGameProcedure") -- also gets PerFrame
//   function HotfixGameProcedure.Init(entry) ... end  -- the room and isReconnect; they load it and join
//   function HotfixGameProcedure.RoomJoinResponse(roomInfo) ... end
//
// Games that scripts play within other rooms, football and the classroom, hear of those on Watcher:
//
//   Watcher.On("roomJion", "any", function(roomInfo) ... end) -- the user is in
//   Watcher.On("SyncPush", "any", function(push) ... end)     -- whatever people share there
//   local SchoolActionSpan = class("SchoolActionSpan")
//   function SchoolActionSpan.enterSchool() return true end   -- after a lost link the lesson goes on
//
// Not in use yet: GetPackageName.
#pragma once

#include "core/Singleton.h"
#include "room/RoomService.h"

class RoomData;

class HotfixRoomsInfo {
public:
    // Packages by the types of their rooms; none until there are scripts that have some.
    static const Map<int, std::string>& GetScenePackageDict();
    static bool IsHotfixRoom(int sceneType) { return GetScenePackageDict().contains(sceneType); }
    static std::string GetPackageName(int sceneType); // "": the client's own game
    static std::string ToString();                    // a line for each: "400 chess"
};

class HotfixGameProcedure final : public Singleton<HotfixGameProcedure>, public RoomService {
    DESCRIBED(HotfixGameProcedure)

    void Init(const RoomData& room, bool isReconnect);
    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool isReconnect) override;
    void SyncPush(const Protos::SyncPush& push) override;
    bool IsPlaying(MSceneType type) const override;

private:
    Ref<Node> player_; // carries the scripts' object
};
