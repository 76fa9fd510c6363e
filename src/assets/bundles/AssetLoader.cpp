/*
 * Answers requests for templates and assets within the call itself, trying one source after
 * another until something is found. Calls about bundles go to the single GameResourceMgr; some
 * translate the name first, others pass it on as given, so callers must know which form each
 * takes. Counting calls do nothing for a bundle that isn't open. The two priority lists are this
 * loader's own and hold translated names.
 */
#include "assets/bundles/AssetLoader.h"

#include "assets/bundles/GAssetBundle.h"
#include "assets/bundles/GameResourceMgr.h"
#include "assets/bundles/ResourcesMgr.h"
#include "assets/bundles/uLoadAssetDefine.h"
#include "assets/update/AssetMgr.h"
#include "engine/scene/Assets.h"

namespace brask::assetmanager {

DESCRIBE(AssetLoader, Object)

Ref<IAssetLoader> AssetLoader::Inst() {
    if (!mInstance)
        mInstance = Create<AssetLoader>();
    return mInstance;
}

// -- Loading -----------------------------------------------------------------------------------------

static Ref<Object> LoadFromAnywhere(const Type& type, const std::string& path) {
    // The first hit wins, so a built-in asset hides one from an update. For "Shop/UIShop" the
    // tries are "UI/Shop/UIShop", then "Assets/HotUpdateResources/UI/Shop/UIShop.prefab", then
    // "Assets/HotUpdateResources/AddOns/Shop/UIShop.prefab" in the package "shop".
    if (auto found = ResourcesMgr::Load(type, "UI/" + path))
        return found;
    constexpr const char* root = "Assets/HotUpdateResources/";
    if (auto found = AssetMgr::Load(type, Format("{0}UI/{1}.prefab", root, path)))
        return found;
    std::string package = engine::ToLower(engine::Split(path, "/")[0]);
    return AssetMgr::Load(type, Format("{0}AddOns/{1}.prefab", root, path), package);
}

void AssetLoader::Load(const std::string& assetbundlePath, const std::string&, const Type* resType,
                       const LoadCallback& callBack, bool, const Any&) {
    // A null type, or one that is no asset, is looked up as a Node.
    bool isAsset = resType && engine::IsAsset(*resType);
    Ref<Object> copy = LoadFromAnywhere(isAsset ? *resType : Node::StaticType(), assetbundlePath);
    if (!copy)
        Log::Error("资源加载 错误:UI/" + assetbundlePath);
    if (callBack)
        callBack(copy, Any());
    else if (!isAsset)
        Destroy(copy); // nobody else has it
}

// Takes the path as it is, without "UI/" in front, and looks in no update package.
void AssetLoader::LoadBuiltIn(const Type& type, const std::string& path,
                              const LoadCallback& callBack) {
    callBack(ResourcesMgr::Load(type, path), Any());
}

void AssetLoader::LoadScene(const std::string&, const LoadCallback& callBack, const Any& args) {
    callBack(Any(), args);
}

// Searches the built-in resources only; a null `resType` means Node there, and `isInst` changes
// nothing.
void AssetLoader::LoadSync(const std::string& path, const std::string&, const Type* resType,
                           const LoadCallback& callBack, bool isInst, const Any& args) {
    GameResourceMgr::Instance()->LoadResourceSyncInEditor(path, resType, callBack, isInst, args);
}

// -- Bundles -----------------------------------------------------------------------------------------

std::string AssetLoader::TranslateAssetBundlePathName(const std::string& name, bool scene) {
    // With `scene` set, "Main/Top" becomes "Main/Top.ab", then "Scenes/Main/Top.ab", then
    // "scenes/main/top.ab". Lower case must come last, since the test for "Scenes/" heeds case.
    std::string translated = name;
    if (!translated.ends_with(uLoadAssetDefine::ASSETBUNDLE_EXT))
        translated += uLoadAssetDefine::ASSETBUNDLE_EXT;
    if (scene && !translated.starts_with("Scenes/"))
        translated.insert(0, "Scenes/");
    return engine::ToLower(translated);
}

static GameResourceMgr& Bundles() { return *GameResourceMgr::Instance(); }

// None while it isn't open.
static Shared<GAssetBundle> FindBundle(const std::string& name) {
    // Translated first, so "ui/Main/Top" and "ui/main/top.ab" find the same bundle.
    return Bundles().FindAssetBundle(AssetLoader::TranslateAssetBundlePathName(name, false));
}

// The name goes on untranslated here, in RemoveCacheObject and in UnloadAssetBundle, so the caller
// must give the extension too.
bool AssetLoader::IsAssetbundleLoaded(const std::string& bundleName) {
    return Bundles().IsAssetbundleLoaded(bundleName);
}

void AssetLoader::AddMemRes(const std::string& name) {
    // Tested before translating, because an empty name would come out as the bare extension.
    if (!name.empty())
        Bundles().AddMemRes(TranslateAssetBundlePathName(name, false));
}

void AssetLoader::RemoveCacheObject(const std::string& bundleName) {
    if (!bundleName.empty())
        Bundles().RemoveCacheObject(bundleName);
}

void AssetLoader::UnloadAssetBundle(const std::string& bundleName, bool bunloadDepend,
                                    bool bunloadAtlas) {
    if (!bundleName.empty())
        Bundles().UnloadAssetBundle(bundleName, bunloadDepend, bunloadAtlas);
}

// True when the bundle is open and unused; false covers both one in use and one that isn't open.
bool AssetLoader::CheckHasReferenceCount(const std::string& bundleName, bool ignoreTime) {
    auto bundle = FindBundle(bundleName);
    return bundle && (ignoreTime ? bundle->isUnusedIgnoreTimeLife() : bundle->isUnused());
}

void AssetLoader::RetainReferenceCount(const std::string& bundleName) {
    if (auto bundle = FindBundle(bundleName))
        bundle->Retain();
}

void AssetLoader::RetainReferenceCountUseObject(const std::string& bundleName,
                                                const Ref<Object>& owner) {
    if (auto bundle = owner ? FindBundle(bundleName) : Shared<GAssetBundle>())
        bundle->Retain(owner);
}

// Tells whether the bundle is unused after this release. Nothing is closed here; that is left to
// the caller.
bool AssetLoader::ReleaseReferenceCount(const std::string& bundleName) {
    auto bundle = FindBundle(bundleName);
    if (bundle)
        bundle->Release();
    return bundle && bundle->isUnused();
}

bool AssetLoader::ReleaseReferenceCountUseObject(const std::string& bundleName,
                                                 const Ref<Object>& owner) {
    // Without an owner nothing is released and the answer is false, even for an unused bundle.
    auto bundle = owner ? FindBundle(bundleName) : Shared<GAssetBundle>();
    if (bundle)
        bundle->Release(owner);
    return bundle && bundle->isUnused();
}

// Differs from ReleaseReferenceCount in the question asked afterwards: here the bundle's time life
// doesn't count.
bool AssetLoader::ReleaseReferenceCountIgnoreLifeTime(const std::string& bundleName) {
    auto bundle = FindBundle(bundleName);
    if (bundle)
        bundle->Release();
    return bundle && bundle->isUnusedIgnoreTimeLife();
}

// Closes::Always skips the test for use, so a bundle still held is closed too. One for which
// IsMemRes() holds stays open.
void AssetLoader::ForceReleaseAssetMemoryImmediate(const std::string& bundleName, bool) {
    Bundles().ReleaseBundleAndCacheAssetObject(bundleName, GameResourceMgr::Closes::Always);
}

// Starts with what the bundle at `path` needs, not with that bundle, and ignores time life.
void AssetLoader::RecursionClearPrefabDepsAssetMemory(const std::string& path,
                                                      bool isForceUnloadBundle) {
    Bundles().RecursionClearPrefabDepsAssetMemory(path, isForceUnloadBundle, true);
}

// -- Priorities --------------------------------------------------------------------------------------

static void AddOnce(List<std::string>& names, const std::string& name) {
    if (!names.Contains(name))
        names.push_back(name);
}

void AssetLoader::SetLoadPrority(const std::string& bundleName, LoadPrority to) {
    std::string name = TranslateAssetBundlePathName(bundleName, false);
    // High without sync leaves an earlier sync mark in place; only low without sync clears both
    // lists.
    if (to.isHigh) {
        AddOnce(mHighPrority, name);
        if (to.isSync)
            AddOnce(mSyncLoadList, name);
    } else {
        mHighPrority.Remove(name);
        if (!to.isSync)
            mSyncLoadList.Remove(name);
    }
}

// Compares with the translated names that SetLoadPrority stored: ask for "ui/main/top.ab", as
// "ui/Main/Top" isn't found. The same goes for IsSyncLoadMode.
bool AssetLoader::IsInHightLoad(const std::string& bundleName) {
    return mHighPrority.Contains(bundleName);
}

bool AssetLoader::IsSyncLoadMode(const std::string& bundleName) {
    return mSyncLoadList.Contains(bundleName);
}

} // namespace brask::assetmanager
