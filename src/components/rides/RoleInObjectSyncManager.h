// RoleInObjectSyncManager: the things of a room that carry people along. Whoever stands in one says so with their
// place, which is then one inside it: so they stand still there for everybody, wherever each client has the thing.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/rides/Carriers.h"
#include "core/Singleton.h"
#include "room/RoomService.h"

struct SavedComponent;
namespace ObjComponentConfig {

class RoleInObjectSyncComponentData final : public ComponentData {
    DESCRIBED(RoleInObjectSyncComponentData)

    Text colliderName; // the shape of the room in it: Box, Sphere or Cylinder
    Text onlyId;       // what people say who are in it
    Vector3 Position, Scale, Rotate;
    Vector3 LocalPosition, LocalRotate, LocalScale = Vector3::One;
};

} // namespace ObjComponentConfig

class RoleInObjectSyncManager final : public Singleton<RoleInObjectSyncManager>,
                                      public RoomService {
    DESCRIBED(RoleInObjectSyncManager)

    static bool InitObject(const SavedComponent& saved);

    // Somebody else gets in or out. False when there is no such thing, or they are in it already.
    bool SyncAiEnterObjectSyncSystem(const Ref<Node>& avatar, const std::string& id) {
        return mObjectSyncObj.Enter(avatar, id);
    }
    void SyncAiExitObjectSyncSystem(const Ref<Node>& avatar) { mObjectSyncObj.Exit(avatar); }

    void ExitRoomClearObjectSync();
    void RoomLevel() override { ExitRoomClearObjectSync(); }

private:
    Carriers mObjectSyncObj;
};
