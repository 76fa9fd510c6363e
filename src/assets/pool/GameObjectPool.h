// GameObjectPool: copies of one template that wait to be needed again. ObjectPoolManager makes the pools.
#pragma once

#include "assets/pool/GPoolAssetCfg.h"
#include "engine/scene/Held.h"

#include <unordered_set>

namespace brask::objectpool {

class GameObjectPool final : public Record {
public:
    // Those that wait stand below `poolRoot`.
    GameObjectPool(std::string poolName, const assetmanager::GPoolAssetCfg& settings,
                   const Ref<Node>& poolRoot);

    const std::string& PoolName() const { return poolName; }
    void SetPrefabOrigin(const Ref<Node>& prefab) { poolObjectPrefab = prefab; }
    bool isCacheInGameTime() const { return settings.isCacheInGameTime; }
    double fLastVisitActiveTime() const { return mfLastVisitActiveTime; } // when one was last taken

    void Add(int count); // new ones
    // A waiting one or a new one, at the top of the scene. None when the template is gone.
    Ref<Node> NextAvailableObject();
    void ReturnObjectToPool(const Ref<Node>& instance); // too many are destroyed
    int GetMemberCount() const { return int(availableObjStack.size()); }
    int GetAllCreatedInstHasNotBeenRecycled(); // those that are out and live
    void Cleanup();                            // destroys those that wait

    void PerFrame(); // those that nobody takes get fewer with the time

private:
    Ref<Node> NewObjectInstance();
    void AddObjectToPool(const Ref<Node>& instance);
    void CleanBottomObject();

    std::string poolName, assetName;
    assetmanager::GPoolAssetCfg settings;
    Ref<Node> poolRoot;
    engine::Held<Node> poolObjectPrefab;
    std::vector<Ref<Node>> availableObjStack;
    std::unordered_set<Ref<Node>> mDictGObjectOutSideInst;
    double mfLastVisitActiveTime = 0;
    // Since when there have been more than need be; 0: there aren't.
    double fPreCullPoolTimeStamp = 0;
};

} // namespace brask::objectpool
