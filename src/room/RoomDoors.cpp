#include "room/RoomDoors.h"

struct DoorOf {
    int first, last;
    RoomDoors::Door door;
};
static std::vector<DoorOf>& Doors() {
    static std::vector<DoorOf> doors;
    return doors;
}

void RoomDoors::Add(MSceneType first, MSceneType last, Door door) {
    Doors().push_back({int(first), int(last), door});
}

RoomDoors::Door RoomDoors::Find(MSceneType type) {
    for (const auto& [first, last, door] : Doors())
        if (int(type) >= first && int(type) <= last)
            return door;
    return nullptr;
}
