// Rights: what people in a room may tell the others. Only the server can check it: who gets it isn't
// told who sent it.
#pragma once

namespace Protos {
enum class SyncMap;
}

// Whether this user may share the value in this room: nobody speaks for somebody else, and only the
// owner and those who help him send people away or take their microphone.
bool MayShare(const std::string& userId, const std::string& roomId, Protos::SyncMap map,
              const std::string& key, const std::string& value);

// The same for a line of the world or a team, "0|1001|Mia|heads/01.png|Hello|0".
bool MaySay(const std::string& userId, const std::string& line);
