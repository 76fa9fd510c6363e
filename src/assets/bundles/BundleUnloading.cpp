// How GameResourceMgr closes bundles.
#include "assets/bundles/AssetLoader.h"
#include "assets/bundles/GAssetBundle.h"
#include "assets/bundles/GameResourceMgr.h"

namespace brask::assetmanager {

// The bundle must be open, as the pointer is used unchecked. `bundle` keeps it alive after its
// entry is erased, so lookups made during Destroy() no longer find it. Cached assets are left to
// RemoveCacheObject().
void GameResourceMgr::Close(const std::string& fileName) {
    auto bundle = FindAssetBundle(fileName);
    m_assetBundleFileList.erase(fileName);
    bundle->Destroy();
}

// False for a bundle that isn't open, so true also means that Close() may be called.
bool GameResourceMgr::IsUnused(const std::string& fileName, bool isIgnoreBundleTimeLife) const {
    auto bundle = FindAssetBundle(fileName);
    return bundle && !IsMemRes(fileName) &&
           (isIgnoreBundleTimeLife ? bundle->isUnusedIgnoreTimeLife() : bundle->isUnused());
}

// -- On demand ---------------------------------------------------------------------------------------

bool GameResourceMgr::MayClose(const std::string& fileName) const {
    auto bundle = FindAssetBundle(fileName);
    return bundle && bundle->CanUnload;
}

void GameResourceMgr::UnloadAssetBundle(const std::string& assetBundleName, bool bunloadDepend,
                                        bool bunloadAtlas) {
    std::string fileName = engine::ToLower(assetBundleName);
    if (IsMemRes(fileName) || !MayClose(fileName))
        return;
    Close(fileName);
    if (bunloadDepend)
        for (const std::string& needed : GetDependencyList(fileName))
            if (bunloadAtlas || !IsMemRes(needed)) {
                // The cached assets go even when CanUnload then keeps the bundle itself open.
                RemoveCacheObject(needed);
                if (MayClose(needed))
                    Close(needed);
            }
}

bool GameResourceMgr::ReleaseBundleAndCacheAssetObject(const std::string& bundlePath, Closes when) {
    std::string name = AssetLoader::TranslateAssetBundlePathName(bundlePath, false);
    if (!IsAssetbundleLoaded(name))
        return false;
    if (IsMemRes(name)) {
        Log::Error(
            "ReleaseBundleAndCacheAssetObject: release a bundle error, it is a mem res, path=" +
            name);
        return false;
    }
    // The comparison serves as the flag for time life: WhenUnused ignores it, WhenUnusedForLong
    // heeds it, and Always skips the test.
    if (when != Closes::Always && !IsUnused(name, when == Closes::WhenUnused))
        return false;
    // Always can get here with a bundle in use; that is logged, and the bundle is closed
    // nevertheless.
    if (!IsUnused(name, true))
        Log::Error("ForceReleaseAssetMemoryImmediate: ocurred a error, reference isnot equal 0! "
                   "path=" +
                   bundlePath);
    Close(name);
    RemoveCacheObject(name);
    return true;
}

int GameResourceMgr::RecursionClearPrefabDepsAssetMemory(const std::string& bundlePath, bool,
                                                         bool isIgnoreBundleTimeLife) {
    return CloseUnusedNeeds(AssetLoader::TranslateAssetBundlePathName(bundlePath, false),
                            isIgnoreBundleTimeLife);
}

// Closes each unused need before going down into it, so a ring of bundles comes to an end: a
// closed one no longer counts as unused. If a needs b and b needs c, both unused, the call for a
// gives 2. A need in use ends the descent there.
int GameResourceMgr::CloseUnusedNeeds(const std::string& fileName, bool isIgnoreBundleTimeLife) {
    int count = 0;
    for (const std::string& needed : GetDirectDependencies(fileName))
        if (IsUnused(needed, isIgnoreBundleTimeLife)) {
            Close(needed);
            RemoveCacheObject(needed);
            count += 1 + CloseUnusedNeeds(needed, isIgnoreBundleTimeLife);
        }
    return count;
}

// -- From time to time -------------------------------------------------------------------------------

void GameResourceMgr::ClearBundlesMemoryCompleteWhenSwitchScene() {
    // True takes a name off the list: its bundle was closed elsewhere or is closed now.
    std::erase_if(mListRootBundleFiles, [this](const std::string& name) {
        if (!IsAssetbundleLoaded(name))
            return true;
        // Mem res count as used here, so they stay listed and don't reach the error in
        // ReleaseBundleAndCacheAssetObject.
        if (!IsUnused(name, true))
            return false;
        ReleaseBundleAndCacheAssetObject(name, Closes::WhenUnused);
        CloseUnusedNeeds(name, true);
        return true;
    });
}

// Stops the running routine before starting another, so two checks never run side by side.
// IsForceCloseUnloadAnyBundles blocks turning on, not turning off.
void GameResourceMgr::SwitchCheckUnLoadBundlesService(bool bTurnOn) {
    if (bTurnOn && IsForceCloseUnloadAnyBundles)
        return;
    StopRoutine(mCheck);
    if (bTurnOn)
        mCheck = StartRoutine(CheckRepeatedly());
}

Routine GameResourceMgr::CheckRepeatedly() {
    while (true) {
        // The first check comes at once, the next ones after a pause of five seconds each.
        CheckUnusedBundle();
        co_await Seconds(5);
    }
}

void GameResourceMgr::CheckUnusedBundle() {
    if (IsPauseTickUnLoadBundles || mScheduleBundleManager.IsTaskMgrScheduling())
        return;
    int count = 0;
    std::erase_if(mListRootBundleFiles, [&](const std::string& name) {
        // Tested before each root, not among its needs, so a tick can go past the limit: with a
        // limit of 5 and 4 closed, a root with 3 unused needs brings the count to 8. The remaining
        // names wait for a later tick.
        if (count >= IntMaxUnLoadBundlesInOneTick)
            return false;
        if (!IsAssetbundleLoaded(name))
            return true;
        if (!IsUnused(name, false))
            return false;
        ReleaseBundleAndCacheAssetObject(name, Closes::WhenUnusedForLong);
        count += 1 + CloseUnusedNeeds(name, false);
        return true;
    });
}

} // namespace brask::assetmanager
