// MsgPushCommad: what the server brings of chats outside the room: from the world, a team or somebody.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/msg.pb.h"

class MsgPushCommad final : public MessageCommad<Protos::MsgPush> {
    DESCRIBED(MsgPushCommad)
    void Handle(const Protos::MsgPush& push) override;
};
