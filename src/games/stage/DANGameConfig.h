// DANGameConfig: the designers' table of the stages that a match may have: their names, and what one does there.
#pragma once

namespace DANGame {

class DANGameRoomData final : public Record {
    DESCRIBED(DANGameRoomData)

    Text room_id, room_icon, room_name, room_desc, room_type, room_type_name;
};

class DANGameConfig {
public:
    static inline PerWorld<Map<std::string, Shared<DANGameRoomData>>> danroomconfig; // by room_id

    static void Init(const Json& configs);
};

} // namespace DANGame
