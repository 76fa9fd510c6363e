// SyncKeys: which payload stands under which key of the maps that the users of a room share.
// Besides these keys a user's state holds where the avatar and any walking characters are, under
// their ids.
#pragma once

#include <span>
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
};

std::span<const SyncKey> SyncKeysOf(SyncMap map);
const SyncKey* FindSyncKey(SyncMap map, std::string_view key);

} // namespace Protos
