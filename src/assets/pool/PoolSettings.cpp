// The settings of ObjectPoolManager: how large new pools get.
#include "assets/bundles/AssetLoader.h"
#include "assets/bundles/GameResourceMgr.h"
#include "assets/pool/ObjectPoolManager.h"

namespace brask::objectpool {

using assetmanager::AssetLoader;
using assetmanager::GameResourceMgr;
using assetmanager::GPoolAssetCfg;
using assetmanager::GPoolInSceneAssetCfg;

// The first source that fits gives the whole result: the pool's own entry by its exact name, then
// a group if those are enabled, then the defaults with 30 and 50. An own or group entry replaces
// those two numbers as well, so what it leaves unset is as in GPoolAssetCfg. The caller gets a
// copy and can't change the stored entry through it.
GPoolAssetCfg ObjectPoolManager::SettingsOf(const std::string& poolName) const {
    GPoolAssetCfg settings;
    settings.intMinPoolReservedSize = 30;
    settings.intMaxPoolSize = 50;
    if (const Settings* own = mDictGPoolSetting.Get(poolName)) {
        settings = **own;
        // Set on the copy; the entry in the map keeps its own value.
        settings.autoClearPoolCache = true;
    } else if (mIsEnablePoolGroup) {
        // There is no break, so among several fitting prefixes the one that the map visits last
        // wins, not the longest. Case doesn't count: "FX/" fits "fx/spark". The own entry above,
        // in contrast, is looked up by the name as it is written.
        for (const auto& [prefix, group] : mPoolGroupSetting) // the last one that fits
            if (engine::ToLower(poolName).starts_with(engine::ToLower(prefix)))
                settings = *group;
    }
    return settings;
}

// -- Set by code -------------------------------------------------------------------------------------

static GPoolAssetCfg& Entry(Map<std::string, Shared<GPoolAssetCfg>>& settings,
                            const std::string& key) {
    // An unknown key gets an empty pointer from [], which is filled here once. Sizes and flags for
    // one key thus reach the same entry, in either order, and neither call undoes the other.
    auto& entry = settings[key];
    if (!entry) {
        entry = Create<GPoolAssetCfg>();
        entry->uniqueKey = key;
    }
    return *entry;
}

static void SetSizes(GPoolAssetCfg& entry, int initSize, int minSize, int maxSize, float clearDelay,
                     int perCullCount, bool autoClear) {
    entry.initPoolSize = initSize;
    entry.intMinPoolReservedSize = minSize;
    entry.intMaxPoolSize = maxSize;
    entry.fClearPoolTimeDelay = clearDelay;
    entry.intPerCullCacheCount = perCullCount;
    entry.autoClearPoolCache = autoClear;
}

static void SetFlags(GPoolAssetCfg& entry, bool isPreLoadInst, bool isCacheInGameTime) {
    entry.isPreLoadInst = isPreLoadInst;
    entry.isCacheInGameTime = isCacheInGameTime;
}

void ObjectPoolManager::SetGamePoolCacheParams(const std::string& key, int initSize, int minSize,
                                               int maxSize, float clearDelay, int perCullCount,
                                               bool autoClear) {
    SetSizes(Entry(mDictGPoolSetting, key), initSize, minSize, maxSize, clearDelay, perCullCount,
             autoClear);
}
void ObjectPoolManager::SetGamePoolCacheExtendParams(const std::string& key, bool isPreLoadInst,
                                                     bool isCacheInGameTime) {
    SetFlags(Entry(mDictGPoolSetting, key), isPreLoadInst, isCacheInGameTime);
}
void ObjectPoolManager::SetPoolGroupCacheStrategy(const std::string& pathPrefix, int initSize,
                                                  int minSize, int maxSize, float clearDelay,
                                                  int perCullCount, bool autoClear) {
    SetSizes(Entry(mPoolGroupSetting, pathPrefix), initSize, minSize, maxSize, clearDelay,
             perCullCount, autoClear);
}
void ObjectPoolManager::SetPoolGroupCacheExtendStrategy(const std::string& pathPrefix,
                                                        bool isPreLoadInst,
                                                        bool isCacheInGameTime) {
    SetFlags(Entry(mPoolGroupSetting, pathPrefix), isPreLoadInst, isCacheInGameTime);
}

// mIsEnablePoolGroup stays as it is: if it was on, groups added afterwards count at once.
void ObjectPoolManager::ClearGamePoolCacheParams() {
    mDictGPoolSetting.clear();
    mPreInstGPoolCfgList.clear();
    mPoolGroupSetting.clear();
}

// -- Brought by bundles ------------------------------------------------------------------------------

void ObjectPoolManager::OnSceneLoadConfigPoolSetting(int sceneId, const std::string& sceneName,
                                                     const Callback<>& callBack) {
    // This also drops what SetGamePoolCacheParams has set for single pools, so such calls must
    // follow the scene's loading to last. The groups stay.
    mDictGPoolSetting.clear();
    mPreInstGPoolCfgList.clear();
    // Scene "city" with the id 3 gives "city_3", looked for as "Prefabs/GameCfg/city_3".
    std::string own = sceneName + "_" + ToText(sceneId);
    // The count goes up when this lambda is made, so it must come before loadOwn, which copies the
    // new number. If load 1 is still under way when load 2 begins, 1 no longer equals mSceneLoads:
    // the older one skips its preloading but still calls back, so that nobody waits in vain.
    auto finish = [=, this, load = ++mSceneLoads] {
        if (load == mSceneLoads)
            PreLoadInstWhenScenePrepared();
        callBack();
    };
    auto loadOwn = [=, this, load = mSceneLoads] {
        if (load == mSceneLoads)
            InternalLoadScenePoolCfg(own, {this, finish});
        else
            callBack(); // another scene has begun
    };
    // The common settings come first and the scene's own after them, so that for a key in both the
    // scene's entry replaces the common one.
    InternalLoadScenePoolCfg("gpoolcfg", {this, loadOwn});
}

// Calls cb whether or not the asset came: a scene without settings of its own still gets to the
// preloading and to its callback.
void ObjectPoolManager::InternalLoadScenePoolCfg(const std::string& key, const Callback<>& cb) {
    std::string bundle = AssetLoader::TranslateAssetBundlePathName("Prefabs/GameCfg/" + key, false);
    auto take = [=, this, load = mSceneLoads](const Any& asset, const Any&) {
        if (!asset)
            Log::Error("InternalLoadScenePoolCfg: load scene gpool cfg failed, name=" + key);
        else if (load == mSceneLoads)
            LoadGamePoolCfg(*asset.As<Ref<GPoolInSceneAssetCfg>>());
        // Done after the entries have been taken, and before cb, which may begin the next load.
        AssetLoader::Inst()->ForceReleaseAssetMemoryImmediate(bundle, true);
        cb();
    };
    GameResourceMgr::Instance()->LoadResourceAsync(
        bundle, "", "", &GPoolInSceneAssetCfg::StaticType(), {this, take});
}

void ObjectPoolManager::LoadGamePoolCfg(const GPoolInSceneAssetCfg& asset) {
    for (const auto& entry : asset.mListCfg) {
        // The entry is shared with the map, not copied: a later SetGamePoolCacheParams for its key
        // writes into this same object.
        mDictGPoolSetting[entry->uniqueKey] = entry;
        if (entry->isPreLoadInst)
            mPreInstGPoolCfgList.push_back(entry);
    }
}

void ObjectPoolManager::PreLoadInstWhenScenePrepared() {
    // The callback is empty: this only starts the loading and makes no pool.
    for (const auto& entry : mPreInstGPoolCfgList)
        AssetLoader::Inst()->Load(entry->uniqueKey, "", &Object::StaticType(), {});
}

} // namespace brask::objectpool
