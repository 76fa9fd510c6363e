// RoomOnlineData: one of several rooms that show the same scene, each for some of the people.
#pragma once

class RoomOnlineData : public Record {
    DESCRIBED(RoomOnlineData)

    Text room_id;
    Text online_count; // a number
};
