#include "room/RoomSync.h"

#include "room/RoomData.h"

DESCRIBE(RoomSync, Singleton<RoomSync>)

void RoomSync::Reconnection() { NotYetBuilt(); }
Shared<RoomData> RoomSync::GetRoomData() { return NotYetBuilt(); }
