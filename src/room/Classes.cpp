#include "room/Classes.h"

#include "player/others/AiSharing.h"
#include "room/GameProcedure.h"
#include "room/GameReconnectController.h"
#include "room/GameReconnectView.h"
#include "room/RoomCommads.h"

void RegisterRoomClasses() {
    engine::RegisterTypes<RoomJoinResponseCommad, RoomJoinPushCommad, RoomLeavePushCommad,
                          SetUserPushCommad, SyncPushCommad, SyncPushByLockstepCommad,
                          RoomRestorePushCommad, RoomRestoreResponseCommand,
                          GameReconnectController, GameReconnectView>();
    AiSharing::Register();
    GameProcedure::Register();
}
