/*
 * Fills the table of rooms from the configuration. Without an array the old table stays; of two
 * rows with one room_id the later wins.
 */
#include "games/stage/DANGameConfig.h"

namespace DANGame {

DESCRIBE(DANGameRoomData, Record,
         FIELDS(room_id, room_icon, room_name, room_desc, room_type, room_type_name))

void DANGameConfig::Init(const Json& configs) {
    const Json& rooms = configs["vantor_room_egg"];
    if (!rooms.IsArray())
        return;
    danroomconfig->clear();
    for (const Json& row : rooms.Items())
        if (auto room = engine::FromJson<DANGameRoomData>(row))
            (*danroomconfig)[room->room_id] = room;
}

} // namespace DANGame
