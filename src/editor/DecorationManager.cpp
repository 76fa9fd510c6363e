#include "editor/DecorationManager.h"

#include "proto/records/gooddata.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/bundles/LightMapSceneSpawn.h"

DESCRIBE(DecorationManager, ManagerBase)

Ref<DecorationManager> DecorationManager::Instance() {
    if (!instance)
        instance = Create<Node>("DecorationManager")->Add<DecorationManager>();
    return instance;
}

void DecorationManager::GetRoomScene(const Ref<RefreshSceneSpawn>&, const Ref<LightMapSceneSpawn>&,
                                     const std::string&, const std::string&, bool) {
    NotYetBuilt();
}
void DecorationManager::SetGoodData(const Shared<gooddata>&) { NotYetBuilt(); }
