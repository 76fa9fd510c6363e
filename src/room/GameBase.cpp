/*
 * Gives games their default way into a room, by RoomSync, and their way to reach their views, by
 * the event bus.
 */
#include "room/GameBase.h"

#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "room/RoomSync.h"
#include "ui/mvc/Emvc.h"

DESCRIBE(GameBase, Object)

void GameBase::Enter(const Shared<RoomData>& room, bool isReconnect) {
    // The mode comes from the game itself, not from room->room_type.
    RoomSync::GetInstance()->RoomJoin(room, room->scene_id, GameMode(), !isReconnect);
}

void GameBase::SendMessage(int msgId, const Any& msgData) {
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(msgId, msgData);
}
