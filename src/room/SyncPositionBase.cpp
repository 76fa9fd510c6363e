/*
 * Supplies default records for both position getters, so a subclass need override only what it
 * reports.
 */
#include "room/SyncPositionBase.h"

#include "proto/clients.pb.h"

DESCRIBE(SyncPositionBase, Behaviour)

Protos::SyncUserPosition SyncPositionBase::GetSyncUserPosition() { return {}; }
Protos::SyncVehicle SyncPositionBase::GetSyncVehicle() { return {}; }
