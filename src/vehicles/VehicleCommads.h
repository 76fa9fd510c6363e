// Commands for what the game server tells of vehicles.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"

// Carries the answer's code and vehicle id to VehicleManager.
class RoomVehicleRideResponseCommad final : public MessageCommad<Protos::RoomVehicleRideResponse> {
    DESCRIBED(RoomVehicleRideResponseCommad)
    void Handle(const Protos::RoomVehicleRideResponse& response) override;
};

// Unlike the answer, a push is passed on whole, so VehicleManager reads its fields itself.
class RoomVehicleRidePushCommad final : public MessageCommad<Protos::RoomVehicleRidePush> {
    DESCRIBED(RoomVehicleRidePushCommad)
    void Handle(const Protos::RoomVehicleRidePush& push) override;
};
