/*
 * Registers the command classes named below as engine types, in a single call; a command class
 * left out of the list isn't registered here.
 */
#include "server/Classes.h"

#include "server/commands/CommadTable.h"
#include "server/commands/LinkCommads.h"

void RegisterServerClasses() {
    engine::RegisterTypes<ConnectCommad, HeartbeatResponeCommad, IgnoredCommad,
                          RoomDismissPushCommad, RoomDismissResponseCommad,
                          RoomGameRewardPushCommad, RoomLeaveResponseCommad, RoomOfflinePushCommad,
                          RoomOnlinePushCommad, RoomrRestoreCancelResponseCommad>();
}
