// GameResourceMgr: opens bundles with all that they need, gives what is in them, and closes those that
// nobody needs any more. Bundles are files found by FileUtils; their names are written small and end in
// ".ab".
//
//   bundles->LoadResourceAsync("prefabs/cars/bus.ab", "", "bus", nullptr, {this, &Street::OnBus},
//                              GameResourceMgr::Inst::Now);
//
// A bundle stays open as long as other bundles need it, copies of its templates live, somebody counted
// himself in (see AssetLoader::RetainReferenceCount), or its name begins like one given to AddMemRes.
// Not in use yet: LoadResourceSyncMode, RemoveMemRes, ClearMemRes.
#pragma once

#include "assets/bundles/IAssetLoader.h"
#include "assets/bundles/TaskScheduleManager.h"
#include "core/Singleton.h"
#include "engine/scene/Held.h"

class AssetBundle;

namespace brask::assetmanager {

class AssetBundleManifest;
class GAssetBundle;

class GameResourceMgr final : public MonoSingleton<GameResourceMgr> {
    DESCRIBED(GameResourceMgr)

    void InitOnAwake() override;
    void LateFrame() override;
    void Restart(); // closes everything; nobody who waits is called back

    // -- Loading (BundleLoading.cpp) -------------------------------------------------------------------
    // What a template is wanted for; of other assets comes the asset itself.
    enum class Inst { None, Now, Queued }; // the original; a copy of ObjectPoolManager; one a frame
    // An empty `assetName` means the one that is named as the bundle. Whatever happens, `cb` is called,
    // with `arg`: at once when the asset is known already, with none when it can't be had.
    void LoadResourceAsync(const std::string& fileName, const std::string& assetName,
                           const std::string& poolName, const Type* type, const LoadCallback& cb,
                           Inst isInst = Inst::None, const Any& arg = {});
    void LoadResourceSyncMode(const std::string& fileName, const std::string& assetName,
                              const std::string& poolName, const Type* type, const LoadCallback& cb,
                              Inst isInst = Inst::None, const Any& arg = {});
    void LoadAssetBundleAsync(const std::string& fileName, const LoadCallback& cb,
                              const Any& arg = {}); // gives the Ref<AssetBundle>
    // With all that it needs; none when it can't be opened.
    Shared<GAssetBundle> LoadAssetbundleRecusivelySyncMode(const std::string& fileName);
    // Of the plain files in content/.
    void LoadResourceSyncInEditor(const std::string& assetName, const Type* type,
                                  const LoadCallback& callback, bool isDoInst, const Any& argument);

    // -- What is known ---------------------------------------------------------------------------------
    static std::string ParseAssetName(const std::string& filename, const std::string& assetName);
    bool LoadAssetBundleManifest();
    std::vector<std::string> GetDirectDependencies(const std::string& fileName) const;
    // The direct ones first, then what those need; itself too when it is needed in turn.
    std::vector<std::string> GetDependencyList(const std::string& fileName) const;
    Shared<GAssetBundle> FindAssetBundle(const std::string& filename) const;
    bool IsAssetbundleLoaded(const std::string& filename) const;
    Ref<Object> GetCacheObject(const std::string& filename, const std::string& assetName,
                               const Type* type = nullptr) const;
    void RemoveCacheObject(const std::string& filename);
    Ref<Node> TemplatesNode(); // holds the originals, switched off

    // -- Bundles that stay: all whose names begin so, in whatever case -----------------------------------
    void AddMemRes(const std::string& filename);
    bool IsMemRes(const std::string& filename) const;
    void RemoveMemRes(const std::string& filename) { std::erase(m_memResList, filename); }
    void ClearMemRes() { m_memResList.clear(); }

    // -- Closing (BundleUnloading.cpp). What came out of a bundle lives as long as somebody uses it ------
    // Whoever needs it. With `bunloadDepend` those that it needs too, with `bunloadAtlas` even those
    // that stay.
    void UnloadAssetBundle(const std::string& assetBundleName, bool bunloadDepend,
                           bool bunloadAtlas);
    enum class Closes { Always, WhenUnused, WhenUnusedForLong };
    bool ReleaseBundleAndCacheAssetObject(const std::string& bundlePath,
                                          Closes when); // false when it stays
    // Those that it needed and nobody needs now; gives their number.
    int RecursionClearPrefabDepsAssetMemory(const std::string& bundlePath, bool isForceUnloadBundle,
                                            bool isIgnoreBundleTimeLife);
    void ClearBundlesMemoryCompleteWhenSwitchScene();
    void SwitchCheckUnLoadBundlesService(bool bTurnOn); // looks every 5 seconds
    void CheckUnusedBundle();

    bool IsPauseTickUnLoadBundles = false;
    bool IsForceCloseUnloadAnyBundles = false; // the service can't be started
    int IntMaxUnLoadBundlesInOneTick = 20;

private:
    struct Request {
        Request(const std::string& fileName, const std::string& assetName,
                const std::string& poolName, const Type* type, const LoadCallback& cb, Inst isInst,
                const Any& arg)
            : bundle(engine::ToLower(fileName)),
              asset(engine::ToLower(ParseAssetName(fileName, assetName))), pool(poolName),
              type(type), cb(cb), isInst(isInst), arg(arg) {}
        std::string bundle, asset, pool;
        const Type* type;
        LoadCallback cb;
        Inst isInst;
        Any arg;
    };
    void LoadFromOpenBundle(const Request& request);
    void Take(const Request& request, const Ref<Object>& asset);
    void Deliver(const Request& request, const Ref<Object>& asset);
    Shared<GAssetBundle> OpenFile(const std::string& fileName);
    void AddNeeded(const std::string& fileName, std::vector<std::string>& list) const;

    bool MayClose(const std::string& fileName) const;
    void Close(const std::string& fileName);
    bool IsUnused(const std::string& fileName, bool isIgnoreBundleTimeLife) const;
    int CloseUnusedNeeds(const std::string& fileName, bool isIgnoreBundleTimeLife);
    Routine CheckRepeatedly();

    Map<std::string, Map<std::string, engine::Held<Object>>> m_objectList; // by bundle and asset
    Map<std::string, Shared<GAssetBundle>> m_assetBundleFileList;
    Ref<AssetBundleManifest> m_assetBundleManifest;
    std::vector<std::string> m_memResList;
    TaskScheduleManager mScheduleBundleManager, mScheduleAssetManager;
    std::vector<std::string> mListRootBundleFiles; // those that somebody asked for by name
    Ref<Node> mTemplates;
    Routine mCheck;
};

} // namespace brask::assetmanager
