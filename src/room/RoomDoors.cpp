#include "room/RoomDoors.h"

#include "proto/records/RoomData.h"

// Rooms that are nothing without their game. Take a kind out when you build it.
struct Games {
    int first, last;
};
constexpr Games toCome[] = {{30, 30},   {35, 35},   {200, 200}, {310, 310},
                            {340, 340}, {350, 350}, {360, 360}};

bool RoomDoors::IsToCome(const RoomData& room) {
    return std::ranges::any_of(toCome, [&](const Games& games) {
        return room.room_type >= games.first && room.room_type <= games.last;
    });
}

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
