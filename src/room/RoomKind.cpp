#include "room/RoomKind.h"

#include "proto/records/RoomData.h"

namespace {
struct Some {
    MSceneType last;
    RoomKind kind;
};
} // namespace

static std::map<MSceneType, Some>& Kinds() { // by their first one
    static std::map<MSceneType, Some> kinds;
    return kinds;
}

void RoomKind::Add(MSceneType first, MSceneType last, const RoomKind& kind) {
    Kinds()[first] = {last, kind};
}

const RoomKind& RoomKind::Of(MSceneType type) {
    static const RoomKind place;
    auto after = Kinds().upper_bound(type);
    if (after == Kinds().begin())
        return place;
    const Some& some = std::prev(after)->second;
    return type <= some.last ? some.kind : place;
}
const RoomKind& RoomKind::Of(const RoomData& room) { return Of(MSceneType(room.room_type)); }
