#include "vehicles/TrafficSystemManager.h"

#include "components/rides/RoleInObjectSyncManager.h"

DESCRIBE(TrafficSystemManager, Singleton<TrafficSystemManager>)

bool TrafficSystemManager::SyncAiEnterTrafficSystem(const Ref<Node>& avatar,
                                                    const std::string& trafficId) {
    auto things = RoleInObjectSyncManager::GetInstance();
    return things->Knows(trafficId) ? things->SyncAiEnterObjectSyncSystem(avatar, trafficId)
                                    : NotYetBuilt();
}
void TrafficSystemManager::SyncAiExitTrafficSystem(const Ref<Node>& avatar) {
    auto things = RoleInObjectSyncManager::GetInstance();
    if (things->Carries(avatar))
        things->SyncAiExitObjectSyncSystem(avatar);
    else
        NotYetBuilt();
}
