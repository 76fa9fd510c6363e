// Commands for the link itself and for what the server tells of rooms without need of the room.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/user.pb.h"

// The link is there, or not.
class ConnectCommad final : public ICommads {
    DESCRIBED(ConnectCommad)
    void Execute(const Any& body) override;
};

// Also tells what moves by the server's clock how late it is.
class HeartbeatResponeCommad final : public MessageCommad<Protos::HeartbeatResponse> {
    DESCRIBED(HeartbeatResponeCommad)
    void Handle(const Protos::HeartbeatResponse& response) override;
};

class RoomLeaveResponseCommad final : public ICommads {
    DESCRIBED(RoomLeaveResponseCommad)
    void Execute(const Any&) override;
};

class RoomOnlinePushCommad final : public MessageCommad<Protos::RoomOnlinePush> {
    DESCRIBED(RoomOnlinePushCommad)
    void Handle(const Protos::RoomOnlinePush& push) override;
};

class RoomOfflinePushCommad final : public MessageCommad<Protos::RoomOfflinePush> {
    DESCRIBED(RoomOfflinePushCommad)
    void Handle(const Protos::RoomOfflinePush& push) override;
};

class RoomDismissResponseCommad final : public MessageCommad<Protos::Result> {
    DESCRIBED(RoomDismissResponseCommad)
    void Handle(const Protos::Result& result) override;
};

class RoomDismissPushCommad final : public ICommads {
    DESCRIBED(RoomDismissPushCommad)
    void Execute(const Any&) override;
};

class RoomrRestoreCancelResponseCommad final : public MessageCommad<Protos::Result> {
    DESCRIBED(RoomrRestoreCancelResponseCommad)
    void Handle(const Protos::Result& result) override;
};

class RoomGameRewardPushCommad final : public MessageCommad<Protos::RoomGameRewardPush> {
    DESCRIBED(RoomGameRewardPushCommad)
    void Handle(const Protos::RoomGameRewardPush& push) override;
};
