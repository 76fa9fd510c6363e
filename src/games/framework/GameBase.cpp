/*
 * Broadcasts a game's message, with its data, on the Emvc event bus.
 */
#include "games/framework/GameBase.h"

#include "proto/room.pb.h"
#include "ui/mvc/Emvc.h"

DESCRIBE(GameBase, Object)

void GameBase::SendMessage(int msgId, const Any& msgData) {
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(msgId, msgData);
}
