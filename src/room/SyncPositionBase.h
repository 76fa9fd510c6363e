// SyncPositionBase: the base of everything whose place the others in a room see: avatars, vehicles and
// people who live there. PlayerSync asks it where it is.
#pragma once

namespace Protos {
struct SyncUserPosition;
struct SyncVehicle;
} // namespace Protos

ENUM(SyncType, Role, Vehicle)

class SyncPositionBase : public Behaviour {
    DESCRIBED(SyncPositionBase)

    SyncType syncType = SyncType::Role;
    std::string keyvalue; // its key in the state that the room shares

    // Made anew by each call: PlayerSync keeps the last one to compare.
    virtual Protos::SyncUserPosition GetSyncUserPosition();
    virtual Protos::SyncVehicle GetSyncVehicle();
};
