/*
 * Holds one RoomKind per room type and hands out the default one for types that have none. The
 * first entry for a type stays; a later one that differs is only logged.
 */
#include "room/RoomKind.h"

#include "proto/records/RoomData.h"

static PerWorld<Map<int, RoomKind>> kinds;

void RoomKind::Add(MSceneType first, MSceneType last, const RoomKind& kind) {
    for (int type = int(first); type <= int(last); ++type)
        if (kinds->emplace(type, kind).first->second != kind)
            Log::Error(Format("two areas say what rooms of the type {0} are like", type));
}

const RoomKind& RoomKind::Of(MSceneType type) {
    static const RoomKind place;
    const RoomKind* known = kinds->Get(int(type));
    return known ? *known : place;
}
const RoomKind& RoomKind::Of(const RoomData& room) { return Of(MSceneType(room.room_type)); }
