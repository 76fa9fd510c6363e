#include "room/Classes.h"

#include "assets/download/DownLoadController.h"
#include "core/world/Visit.h"
#include "platform/PalluPlatformSDK.h"
#include "player/others/AiSharing.h"
#include "proto/records/RoomData.h"
#include "room/GameProcedure.h"
#include "room/GameReconnectController.h"
#include "room/GameReconnectView.h"
#include "room/RoomCommads.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"

// Also to a room that was only asked for, or whose game would join it later. A game that the user is just going back to
// isn't left.
static void SayGoodbye() {
    auto rooms = RoomSync::GetInstance();
    const bool isBackSoon = RoomDoors::Now().isBack && LoadController::GetInstance()->IsOpen();
    if (rooms->IsInRoom() || rooms->room_Data() || (rooms->GetRoomData() && !isBackSoon))
        rooms->RoomLevel();
}

// Analytics hear of a download that failed, and in which room.
static void TellMissing(const std::string& kind, const std::string& what) {
    auto room = RoomSync::GetInstance()->GetRoomData();
    PalluPlatformSDK::GetInstance()->ResLoadNotExit(kind, what,
                                                    room ? std::string(room->room_name) : "");
}

void RegisterRoomClasses() {
    engine::RegisterTypes<RoomJoinResponseCommad, RoomJoinPushCommad, RoomLeavePushCommad,
                          SetUserPushCommad, SyncPushCommad, SyncPushByLockstepCommad,
                          RoomRestorePushCommad, RoomRestoreResponseCommand,
                          GameReconnectController, GameReconnectView>();
    Watcher::On(DownLoadController::ResLoadNotExit, {&TellMissing});
    Visit::Ends(Visit::Goodbye, &SayGoodbye);
    AiSharing::Register();
    GameProcedure::Register();
}
