// RoomSync: the room that the user is in.
#pragma once

#include "core/Singleton.h"

class RoomData;

class RoomSync final : public Singleton<RoomSync> {
    DESCRIBED(RoomSync)

    void Reconnection();            // after each login: back to the room, if there was one
    Shared<RoomData> GetRoomData(); // none in the hub
};
