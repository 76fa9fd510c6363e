/*
 * Turns a saved record into a carrier: a node below the placed element holds the room's offset,
 * turn and size, and a separate controller node follows it. mObjectSyncObj keeps the carriers
 * until ExitRoomClearObjectSync destroys them.
 */
#include "components/rides/RoleInObjectSyncManager.h"

#include "components/framework/SceneElement.h"
#include "components/framework/TypedComponent.h"
#include "components/rides/RoleInObjectSyncController.h"
#include "player/PlayerController.h"

DESCRIBE(RoleInObjectSyncManager, Singleton<RoleInObjectSyncManager>)

namespace ObjComponentConfig {
DESCRIBE(RoleInObjectSyncComponentData, ComponentData,
         FIELDS(colliderName, onlyId, Position, Scale, Rotate, LocalPosition, LocalRotate,
                LocalScale))
}

bool RoleInObjectSyncManager::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<ObjComponentConfig::RoleInObjectSyncComponentData>();
    if (!settings)
        return false;
    std::string name = "RoleInObjectSync_" + saved.element->guid;
    auto follow = Create<Node>(name, &saved.element->ThisNode());
    follow->SetLocalPosition(settings->LocalPosition);
    follow->SetLocalAngles(settings->LocalRotate);
    follow->SetLocalScale(settings->LocalScale);
    // Made without a parent, so that avatars put below it don't take on the element's tilt or
    // scale.
    auto carrier = Create<Node>(name)->Add<RoleInObjectSyncController>();
    carrier->InitObjectSync(settings->onlyId, follow, settings->colliderName);
    GetInstance()->mObjectSyncObj.Add(settings->onlyId, carrier);
    return true;
}

void RoleInObjectSyncManager::ExitRoomClearObjectSync() {
    // Resets whatever id is set, while a carrier's RoleOffObject resets only its own.
    if (auto player = OwnPlayer())
        player->mTrafficSystemId = "0";
    mObjectSyncObj.Clear();
}
