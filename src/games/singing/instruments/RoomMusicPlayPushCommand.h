// RoomMusicPlayPushCommand: somebody in the room plays an instrument. It is heard from where they are.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/room.pb.h"

class RoomMusicPlayPushCommand final : public MessageCommad<Protos::RoomMusicPlayPush> {
    DESCRIBED(RoomMusicPlayPushCommand)
    void Handle(const Protos::RoomMusicPlayPush& push) override;
};
