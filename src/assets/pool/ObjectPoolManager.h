// ObjectPoolManager: keeps copies of templates, and other objects, that are needed again and again.
//
//   auto spark = pools->GetInst("fx/spark", sparkTemplate);
//   pools->Release("fx/spark", spark); // when it is over
//
// Not in use yet: HasMemberInPool, OnMemoryWarnningClearPoolCache, SetGamePoolCacheParams,
// SetGamePoolCacheExtendParams, SetPoolGroupCacheStrategy, SetPoolGroupCacheExtendStrategy, SetPoolGroupCacheEnabled,
// ClearGamePoolCacheParams, OnSceneLoadConfigPoolSetting.
#pragma once

#include "assets/bundles/IAssetLoader.h"
#include "assets/pool/GPoolAssetCfg.h"
#include "assets/pool/GameObjectPool.h"
#include "assets/pool/ObjectPool.h"
#include "core/Singleton.h"

#include <deque>

namespace brask::objectpool {

class ObjectPoolManager final : public MonoSingleton<ObjectPoolManager> {
    DESCRIBED(ObjectPoolManager)

    void PerFrame() override;
    void Cleanup(bool forceClear); // spares the pools that are kept during the game, unless forced

    // -- Copies of templates, by the names of their pools ------------------------------------------------
    // A known pool makes its next copies from this template.
    Shared<GameObjectPool> CreatePool(const std::string& poolName, int initialCount,
                                      const Ref<Node>& prefab);
    Shared<GameObjectPool> GetPool(const std::string& poolName) const;
    Ref<Node> Get(const std::string& poolName); // of a known pool
    Ref<Node> GetInst(const std::string& poolName, const Ref<Node>& prefab);
    // When it is its turn: one is made a frame.
    void GetInstByCb(const std::string& poolName, const Ref<Node>& prefab,
                     const assetmanager::LoadCallback& callback, const Any& argument = {});
    void Release(const std::string& poolName, const Ref<Node>& instance);
    void DestroyInst(const std::string& poolName); // the pool with what waits in it
    bool HasMemberInPool(const std::string& poolName) const {
        return GetMemberCountInPool(poolName) > 0;
    }
    int GetMemberCountInPool(const std::string& poolName) const;
    int GetAllCreatedInstHasNotBeenRecycled(const std::string& poolName) const; // -1: no such pool
    Ref<Node> PoolRootObject(); // far away from everything

    // -- Empty nodes that hold something -----------------------------------------------------------------
    Ref<Node> GetDefaultInst(const std::string& poolName);
    Ref<Node> GetDefaultInst(const std::string& poolName, const std::string& objectName);
    Ref<Node> GetDefaultInst(const std::string& poolName, const std::string& objectName,
                             const Ref<Node>& parent);
    Ref<Node> GetDefaultInst(const std::string& poolName, const Ref<Node>& parent, Vector3 place);
    void DestroyDefault();

    // -- Other objects and records, by the names of their classes ------------------------------------------
    Shared<ObjectPool> CreatePool(const std::string& typeName, int initialCount, int maximum);
    Shared<ObjectPool> GetObjPool(const std::string& typeName) const;
    Any GetInst(const Type& type, const std::string& key = "");
    void Release(const Any& object, const std::string& key = "");

    // -- Pools that nobody uses ----------------------------------------------------------------------------
    bool IsCleanGPoolByLRU = false;   // from time to time the one that was used longest ago goes
    int IntClearCacheIntervalId = 60; // frames
    float fLastGPoolUnUsedTime = 15;
    bool IsDebugPool = true;
    void CheckUnUsedCacheByLRU(int loopCount); // all of them when it is below 1
    void OnMemoryWarnningClearPoolCache() { CheckUnUsedCacheByLRU(-1); }
    Callback<std::string> mOnePoolReleaseEventHandler; // gets the name of each

    // -- Settings of pools to come (PoolSettings.cpp) --------------------------------------------------------
    // For one pool, by its name, or for all whose names begin with `pathPrefix`, once those are enabled.
    // What isn't set is as in GPoolAssetCfg, so that pools which are only marked as kept keep something.
    void SetGamePoolCacheParams(const std::string& key, int initSize, int minSize, int maxSize,
                                float clearDelay, int perCullCount, bool autoClear);
    void SetGamePoolCacheExtendParams(const std::string& key, bool isPreLoadInst,
                                      bool isCacheInGameTime);
    void SetPoolGroupCacheStrategy(const std::string& pathPrefix, int initSize, int minSize,
                                   int maxSize, float clearDelay, int perCullCount, bool autoClear);
    void SetPoolGroupCacheExtendStrategy(const std::string& pathPrefix, bool isPreLoadInst,
                                         bool isCacheInGameTime);
    void SetPoolGroupCacheEnabled(bool isEnabled) { mIsEnablePoolGroup = isEnabled; }
    void ClearGamePoolCacheParams();
    // Loads what bundles say of all scenes and of this one, and then what is needed from the start.
    void OnSceneLoadConfigPoolSetting(int sceneId, const std::string& sceneName,
                                      const Callback<>& callBack);

private:
    using Settings = Shared<assetmanager::GPoolAssetCfg>;
    assetmanager::GPoolAssetCfg SettingsOf(const std::string& poolName) const;
    void InternalLoadScenePoolCfg(const std::string& key, const Callback<>& cb);
    void LoadGamePoolCfg(const assetmanager::GPoolInSceneAssetCfg& asset);
    void PreLoadInstWhenScenePrepared();

    Ref<Node> m_PoolRootObject, gameObjectOriginPrefab;
    Map<std::string, Shared<ObjectPool>> m_ObjectPools;
    Map<std::string, Shared<GameObjectPool>> m_GameObjectPools;
    std::deque<std::function<void()>> m_balancedInstQue;

    Map<std::string, Settings> mDictGPoolSetting, mPoolGroupSetting;
    std::vector<Settings> mPreInstGPoolCfgList;
    bool mIsEnablePoolGroup = false;
    int mSceneLoads = 0;
};

} // namespace brask::objectpool
