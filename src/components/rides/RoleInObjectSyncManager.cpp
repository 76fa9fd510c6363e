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
    auto carrier = Create<Node>(name)->Add<RoleInObjectSyncController>();
    carrier->InitObjectSync(settings->onlyId, follow, settings->colliderName);
    GetInstance()->mObjectSyncObj.push_back(carrier);
    GetInstance()->mObjectSyncObjDic[settings->onlyId] = carrier;
    return true;
}

bool RoleInObjectSyncManager::Knows(const std::string& id) const {
    const auto* carrier = mObjectSyncObjDic.Get(id);
    return carrier && *carrier;
}

bool RoleInObjectSyncManager::SyncAiEnterObjectSyncSystem(const Ref<Node>& avatar,
                                                          const std::string& id) {
    const auto* recorded = mAiObjectSyncSystemDic.Get(avatar);
    if (!Knows(id) || (recorded && *recorded == id))
        return false;
    SyncAiExitObjectSyncSystem(avatar);
    mAiObjectSyncSystemDic[avatar] = id;
    mObjectSyncObjDic[id]->SyncObjectSystemEnter(avatar);
    return true;
}

void RoleInObjectSyncManager::SyncAiExitObjectSyncSystem(const Ref<Node>& avatar) {
    const auto* recorded = mAiObjectSyncSystemDic.Get(avatar);
    if (recorded && Knows(*recorded))
        mObjectSyncObjDic[*recorded]->SyncObjectSystemExit(avatar);
    mAiObjectSyncSystemDic.erase(avatar);
}

void RoleInObjectSyncManager::ExitRoomClearObjectSync() {
    if (auto player = OwnPlayer())
        player->mTrafficSystemId = "0";
    for (const auto& carrier : std::exchange(mObjectSyncObj, {}))
        if (carrier)
            Destroy(&carrier->ThisNode());
    mObjectSyncObjDic.clear();
    mAiObjectSyncSystemDic.clear();
}
