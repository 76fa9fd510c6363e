// Commands for what the game server tells of the room that the user is in.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"

// Receives the server's messages about the room, one type for each, and hands them on. Joining,
// leaving and synced state go to RoomSync, another user's changes to AiController and then
// NetWorkerFennor, and games to return to, to GameReconnectController.
class RoomJoinResponseCommad final : public MessageCommad<Protos::RoomJoinResponse> {
    DESCRIBED(RoomJoinResponseCommad)
    void Handle(const Protos::RoomJoinResponse& response) override;
};

class RoomJoinPushCommad final : public MessageCommad<Protos::RoomJoinPush> {
    DESCRIBED(RoomJoinPushCommad)
    void Handle(const Protos::RoomJoinPush& push) override;
};

// Removes the user from RoomSync before roomoffline is dispatched with 1; a join dispatches it
// with 0.
class RoomLeavePushCommad final : public MessageCommad<Protos::RoomLeavePush> {
    DESCRIBED(RoomLeavePushCommad)
    void Handle(const Protos::RoomLeavePush& push) override;
};

// Pushes without an id or about the user themselves are dropped. The Ext told on is the one that
// AiController returns.
class SetUserPushCommad final : public MessageCommad<Protos::SetUserPush> {
    DESCRIBED(SetUserPushCommad)
    void Handle(const Protos::SetUserPush& push) override;
};

class SyncPushCommad final : public MessageCommad<Protos::SyncPush> {
    DESCRIBED(SyncPushCommad)
    void Handle(const Protos::SyncPush& push) override;
};

// Hands its pushes to RoomSync one by one, in their order.
class SyncPushByLockstepCommad final : public MessageCommad<Protos::SyncPushByLockstep> {
    DESCRIBED(SyncPushByLockstepCommad)
    void Handle(const Protos::SyncPushByLockstep& push) override;
};

class RoomRestorePushCommad final : public MessageCommad<Protos::RoomRestorePush> {
    DESCRIBED(RoomRestorePushCommad)
    void Handle(const Protos::RoomRestorePush& push) override;
};

class RoomRestoreResponseCommand final : public MessageCommad<Protos::RoomRestoreResponse> {
    DESCRIBED(RoomRestoreResponseCommand)
    void Handle(const Protos::RoomRestoreResponse& response) override;
};
