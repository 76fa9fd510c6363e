// AssetLoader: the client's loader of templates: the built-in ones first, then those that updates
// brought. Questions about bundles go on to GameResourceMgr.
//
//   AssetLoader::Inst()->Load("Shop/UIShop", "", nullptr, {this, &ShopView::OnLoaded});
#pragma once

#include "assets/bundles/IAssetLoader.h"

namespace brask::assetmanager {

class GAssetBundle;

// One shared object, handed out as the interface. It keeps no record of who holds which bundle, so
// callers must balance their own retains and releases.
class AssetLoader final : public Object, public IAssetLoader {
    DESCRIBED(AssetLoader)

    static Ref<IAssetLoader> Inst();

    using IAssetLoader::Load;
    // `assetName`, `isInst` and `args` are not read. `callBack` gets an empty Ref when nothing is
    // found; it may itself be empty, and then a new Node copy is destroyed at once.
    void Load(const std::string& assetbundlePath, const std::string& assetName, const Type* resType,
              const LoadCallback& callBack, bool isInst = true, const Any& args = {}) override;
    void LoadBuiltIn(const Type& type, const std::string& path,
                     const LoadCallback& callBack) override;
    void LoadScene(const std::string& path, const LoadCallback& callBack,
                   const Any& args = {}) override;
    void LoadBundle(const std::string&, const LoadCallback&, const Any& = {}) override {}
    // Hands `args` back as the callback's second argument, which Load leaves empty.
    void LoadSync(const std::string& path, const std::string& assetName, const Type* resType,
                  const LoadCallback& callBack, bool isInst, const Any& args = {}) override;

    bool IsAssetbundleLoaded(const std::string& bundleName) override;
    void AddMemRes(const std::string& name) override;
    void RemoveCacheObject(const std::string& bundleName) override;
    // Doesn't ask whether the bundle is in use, only whether its CanUnload is set. `bunloadDepend`
    // takes along what it needs, and `bunloadAtlas` includes those needs that are marked as mem
    // res.
    void UnloadAssetBundle(const std::string& bundleName, bool bunloadDepend,
                           bool bunloadAtlas) override;
    bool CheckHasReferenceCount(const std::string& bundleName, bool ignoreTime) override;
    void RetainReferenceCount(const std::string& bundleName) override;
    void RetainReferenceCountUseObject(const std::string& bundleName,
                                       const Ref<Object>& owner) override;
    bool ReleaseReferenceCount(const std::string& bundleName) override;
    bool ReleaseReferenceCountUseObject(const std::string& bundleName,
                                        const Ref<Object>& owner) override;
    bool ReleaseReferenceCountIgnoreLifeTime(const std::string& bundleName) override;
    void ForceReleaseAssetMemoryImmediate(const std::string& bundleName,
                                          bool isForceUnloadBundle) override;
    void RecursionClearPrefabDepsAssetMemory(const std::string& path,
                                             bool isForceUnloadBundle) override;
    void SetLoadPrority(const std::string& bundleName, LoadPrority to) override;
    bool IsInHightLoad(const std::string& bundleName) override;
    bool IsSyncLoadMode(const std::string& bundleName) override;

    // "ui/main/top.ab" for "ui/Main/Top".
    static std::string TranslateAssetBundlePathName(const std::string& name, bool scene);

private:
    // Made by the first Inst(); nothing in the class resets it, so the lists below last as long.
    static inline Ref<AssetLoader> mInstance;
    // Free of duplicates, so removing a name once is enough.
    List<std::string> mHighPrority;
    // A name can stay here after leaving mHighPrority: lowering it with isSync set touches that
    // list only.
    List<std::string> mSyncLoadList;
};

} // namespace brask::assetmanager
