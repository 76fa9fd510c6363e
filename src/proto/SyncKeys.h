// SyncKeys: which payload stands under which key of the maps that the users of a room share.
// Besides these keys a user's state holds where the avatar and any walking characters are, under
// their ids.
#pragma once

#include <span>
#include <string>
#include <string_view>

namespace Protos {

struct MessageDescriptor;

enum class SyncMap {
    UserState, // of a sync request and push, and of a room's members
    RoomState, // of a sync request and push, and of a room
    User,      // UserInfoExt, which outlives the room
    Vehicle,   // the data of a vehicle
};

struct SyncKey {
    std::string_view key;                       // one ending in "_" is followed by a user's id
    const MessageDescriptor* payload = nullptr; // none for plain text
    // What users set off in a room. The server keeps it all the same, and would tell it anew in the next one.
    bool endsWithRoom = false;
    bool isInHand = false; // what an avatar holds or is at, until its owner's client puts it away
};

std::span<const SyncKey> SyncKeysOf(SyncMap map);
const SyncKey* FindSyncKey(SyncMap map, std::string_view key);
// Of a user's keys.
bool EndsWithRoom(std::string_view key);
// The value that says nothing but who sent it, which servers check.
std::string NothingBy(const std::string& userId, std::string_view key);

} // namespace Protos
