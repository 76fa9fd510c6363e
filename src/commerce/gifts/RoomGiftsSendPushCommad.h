// RoomGiftsSendPushCommad: somebody else in the room gives a gift.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/room.pb.h"

class RoomGiftsSendPushCommad final : public MessageCommad<Protos::RoomGiftsSendPush> {
    DESCRIBED(RoomGiftsSendPushCommad)
    void Handle(const Protos::RoomGiftsSendPush& push) override;
};
