// GameResourceMgr: loads bundles and counts who uses them.
#pragma once

#include "assets/bundles/IAssetLoader.h"
#include "core/Singleton.h"

namespace brask::assetmanager {

class GAssetBundle;

class GameResourceMgr final : public MonoSingleton<GameResourceMgr> {
    DESCRIBED(GameResourceMgr)

    void Restart();

    void LoadResourceSyncInEditor(const std::string& assetName, const Type* type,
                                  const LoadCallback& callback, bool isDoInst, const Any& argument);
    Shared<GAssetBundle> FindAssetBundle(const std::string& filename);
    bool IsAssetbundleLoaded(const std::string& filename);
    void AddMemRes(const std::string& filename);
    void RemoveCacheObject(const std::string& filename);

    void UnloadAssetBundle(const std::string& assetBundleName, bool bunloadDepend,
                           bool bunloadAtlas);
    bool ReleaseBundleAndCacheAssetObject(const std::string& bundlePath, bool isForceUnloadBundle,
                                          bool isCalcReferenceCount, bool isIgnoreBundleTimeLife);
    int RecursionClearPrefabDepsAssetMemory(const std::string& bundlePath, bool isForceUnloadBundle,
                                            bool isIgnoreBundleTimeLife);
    void ClearBundlesMemoryCompleteWhenSwitchScene();
    void SwitchCheckUnLoadBundlesService(bool bTurnOn);
};

} // namespace brask::assetmanager
