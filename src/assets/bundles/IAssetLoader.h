// IAssetLoader: how the UI and the pools load what they show, and tell which bundles they still need.
#pragma once

namespace brask::assetmanager {

// The result, and an argument that the caller gave along.
using LoadCallback = Callback<Any, Any>;

struct LoadPrority {
    bool isHigh = false; // before others
    bool isSync = false; // while everybody waits
};

class IAssetLoader {
public:
    virtual ~IAssetLoader() = default;

    // Makes a new copy of the template at `assetbundlePath`, or finds the picture there when
    // `resType` asks for one, and hands it to `callBack` before it returns; nothing when there is
    // none. The other arguments are not used.
    virtual void Load(const std::string& assetbundlePath, const std::string& assetName,
                      const Type* resType, const LoadCallback& callBack, bool isInst = true,
                      const Any& args = {}) = 0;
    // Another asset, by its own path, of those that the client brings along.
    template <class T>
    void Load(const std::string& path, const LoadCallback& callBack) {
        LoadBuiltIn(T::StaticType(), path, callBack);
    }
    virtual void LoadBuiltIn(const Type& type, const std::string& path,
                             const LoadCallback& callBack) = 0;
    virtual void LoadScene(const std::string& path, const LoadCallback& callBack,
                           const Any& args = {}) = 0; // gives nothing, at once
    virtual void LoadBundle(const std::string& path, const LoadCallback& callBack,
                            const Any& args = {}) = 0; // never answers
    virtual void LoadSync(const std::string& path, const std::string& assetName,
                          const Type* resType, const LoadCallback& callBack, bool isInst,
                          const Any& args = {}) = 0;

    // -- Bundles -----------------------------------------------------------------------------------
    virtual bool IsAssetbundleLoaded(const std::string& bundleName) = 0;
    virtual void AddMemRes(const std::string& name) = 0; // stays in memory
    virtual void RemoveCacheObject(const std::string& bundleName) = 0;
    virtual void UnloadAssetBundle(const std::string& bundleName, bool bunloadDepend,
                                   bool bunloadAtlas) = 0;

    // Who needs a bundle retains it; the answers tell whether nobody does any more.
    virtual bool CheckHasReferenceCount(const std::string& bundleName, bool ignoreTime) = 0;
    virtual void RetainReferenceCount(const std::string& bundleName) = 0;
    virtual void RetainReferenceCountUseObject(const std::string& bundleName,
                                               const Ref<Object>& owner) = 0;
    virtual bool ReleaseReferenceCount(const std::string& bundleName) = 0;
    virtual bool ReleaseReferenceCountUseObject(const std::string& bundleName,
                                                const Ref<Object>& owner) = 0;
    virtual bool ReleaseReferenceCountIgnoreLifeTime(const std::string& bundleName) = 0;
    virtual void ForceReleaseAssetMemoryImmediate(const std::string& bundleName,
                                                  bool isForceUnloadBundle) = 0;
    virtual void RecursionClearPrefabDepsAssetMemory(const std::string& path,
                                                     bool isForceUnloadBundle) = 0;

    virtual void SetLoadPrority(const std::string& bundleName, LoadPrority to) = 0;
    virtual bool IsInHightLoad(const std::string& bundleName) = 0; // as the bundle manager names it
    virtual bool IsSyncLoadMode(const std::string& bundleName) = 0;
};

} // namespace brask::assetmanager
