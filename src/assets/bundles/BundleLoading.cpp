// How GameResourceMgr opens bundles and takes out what is in them.
#include "assets/bundles/GAssetBundle.h"
#include "assets/bundles/GameResourceMgr.h"
#include "assets/bundles/ResourcesMgr.h"
#include "assets/bundles/uLoadAssetDefine.h"
#include "assets/cache/AssetBundle.h"
#include "assets/filesystem/FileUtils.h"
#include "assets/pool/ObjectPoolManager.h"

namespace brask::assetmanager {

// -- Bundles -----------------------------------------------------------------------------------------

// Somebody may have closed one that it needs since it was opened.
Shared<GAssetBundle> GameResourceMgr::LoadAssetbundleRecusivelySyncMode(
    const std::string& fileName) {
    auto bundle = FindAssetBundle(fileName);
    if (!bundle)
        bundle = OpenFile(fileName);
    if (!bundle)
        return {};
    bundle->ResetUseTime();
    // Holds the bundle asked for, even if it was open before, and the needs opened just now. A
    // need that was closed and opened again is a new GAssetBundle, so links to the former one no
    // longer serve.
    std::vector changed = {bundle};
    for (const std::string& needed : GetDependencyList(fileName))
        if (auto other = IsAssetbundleLoaded(needed) ? nullptr : OpenFile(needed))
            changed.push_back(other);
    // Linking waits until the opening is done, because FindAssetBundle() finds open bundles only.
    // If a needs b and c, and b needs c, then b is opened before c and can be linked to it only
    // now.
    for (const auto& one : changed)
        for (const std::string& needed : GetDependencyList(one->fileName()))
            one->AddDependency(FindAssetBundle(needed));
    return bundle;
}

// Doesn't ask whether the bundle is open already and would replace its entry in the table, so
// callers look first. The entry is made after success only, and a failure leaves none behind.
Shared<GAssetBundle> GameResourceMgr::OpenFile(const std::string& fileName) {
    std::string path = filesystem::FileUtils::Instance()->fullPathForAssetBundleFilename(fileName);
    auto opened = path.empty() ? Ref<AssetBundle>() : AssetBundle::OpenFile(path);
    if (!opened) {
        Log::Error(Format(" LoadFromFile Failed: {0}, {1}", fileName, path));
        return {};
    }
    return m_assetBundleFileList[fileName] = Create<GAssetBundle>(fileName, opened);
}

static void AddOnce(std::vector<std::string>& names, const std::string& name) {
    if (std::ranges::find(names, name) == names.end())
        names.push_back(name);
}

// For an open bundle `cb` runs before this returns, otherwise when the scheduler answers; callers
// must cope with both. A failure arrives as an empty value.
void GameResourceMgr::LoadAssetBundleAsync(const std::string& fileName, const LoadCallback& cb,
                                           const Any& arg) {
    std::string name = engine::ToLower(fileName);
    Callback<Any> answer = {this, [=, this](const Any& bundle) {
                                // Only bundles asked for themselves go on the root list, not their
                                // needs. The clean-up walks this list and reaches needs through
                                // it.
                                if (bundle)
                                    AddOnce(mListRootBundleFiles, name);
                                cb(bundle, arg);
                            }};
    // Open or not, the bundle goes through the recursive load, which resets its use time and
    // reopens needs that were closed meanwhile.
    if (IsAssetbundleLoaded(name))
        answer(LoadAssetbundleRecusivelySyncMode(name)->assetBundle());
    else
        mScheduleBundleManager.Schedule(name, answer);
}

// -- Assets ------------------------------------------------------------------------------------------

std::string GameResourceMgr::ParseAssetName(const std::string& filename,
                                            const std::string& assetName) {
    // A given asset name wins. Without one, "ui/main/top.ab" gives "top", while a name without a
    // slash comes back whole: "top.ab" stays "top.ab".
    if (assetName.empty() && filename == "assetbundle")
        return uLoadAssetDefine::MANIFEST_ASSET;
    auto slash = filename.rfind('/');
    if (!assetName.empty() || slash == filename.npos)
        return assetName.empty() ? filename : assetName;
    std::string name = filename.substr(slash + 1);
    return name.ends_with(uLoadAssetDefine::ASSETBUNDLE_EXT)
               ? name.substr(0, name.size() - uLoadAssetDefine::ASSETBUNDLE_EXT.size())
               : name;
}

// Goes from the cache to the bundle to the asset inside it, and ends with `cb`; a step that fails
// gives it an empty value and the caller's `arg`.
void GameResourceMgr::LoadResourceAsync(const std::string& fileName, const std::string& assetName,
                                        const std::string& poolName, const Type* type,
                                        const LoadCallback& cb, Inst isInst, const Any& arg) {
    Request request(fileName, assetName, poolName, type, cb, isInst, arg);
    if (auto known = GetCacheObject(request.bundle, request.asset, type))
        return Deliver(request, known);
    // Captures the request by value, since this call may have returned long before the answer
    // comes.
    LoadAssetBundleAsync(request.bundle, {this, [=, this](const Any& bundle, const Any&) {
                                              if (bundle)
                                                  return LoadFromOpenBundle(request);
                                              request.cb({}, request.arg);
                                          }});
}

void GameResourceMgr::LoadFromOpenBundle(const Request& request) {
    auto bundle = FindAssetBundle(request.bundle);
    if (!bundle) // closed by somebody else who had waited for it
        bundle = LoadAssetbundleRecusivelySyncMode(request.bundle);
    // Opening is tried just once more; after that the request ends with an empty value.
    if (!bundle)
        return request.cb({}, request.arg);
    mScheduleAssetManager.Schedule(
        bundle, request.asset, request.type,
        {this, [=, this](const Any& asset) { Take(request, asset.AsObject()); }});
}

void GameResourceMgr::LoadResourceSyncMode(const std::string& fileName,
                                           const std::string& assetName,
                                           const std::string& poolName, const Type* type,
                                           const LoadCallback& cb, Inst isInst, const Any& arg) {
    // Queued becomes Now, because the pool's queue would answer later and this load has to finish
    // within the call. None stays None.
    Request request(fileName, assetName, poolName, type, cb,
                    isInst == Inst::None ? Inst::None : Inst::Now, arg);
    if (auto known = GetCacheObject(request.bundle, request.asset, type))
        return Deliver(request, known);
    auto bundle = LoadAssetbundleRecusivelySyncMode(request.bundle);
    if (!bundle)
        return cb({}, arg);
    // This way doesn't pass through LoadAssetBundleAsync, so the bundle has to be put on the root
    // list here.
    AddOnce(mListRootBundleFiles, request.bundle);
    Take(request, bundle->LoadAsset(request.asset, type).AsObject());
}

void GameResourceMgr::Take(const Request& request, const Ref<Object>& asset) {
    if (!asset)
        return request.cb({}, request.arg);
    // Without this test the [] would make a new cache entry for a bundle that is already closed.
    // The asset is delivered all the same.
    if (IsAssetbundleLoaded(request.bundle)) // and not closed by another who waited for it
        m_objectList[request.bundle][request.asset] = asset;
    Deliver(request, asset);
}

// Only Nodes are copied. Other assets, and Nodes asked for with Inst::None, go out as the
// original, which the cache may hand to others too.
void GameResourceMgr::Deliver(const Request& request, const Ref<Object>& asset) {
    auto original = asset.As<Node>();
    if (!original || request.isInst == Inst::None)
        return request.cb(asset, request.arg);
    // The asset may come from the cache while its bundle isn't open; then there is no hold and the
    // copy retains nothing.
    auto open = FindAssetBundle(request.bundle);
    auto hold = open ? open->RequiredHoldOn() : nullptr; // until there is a copy
    // Carries `hold` along by value, so the bundle stays held while a queued request waits. The
    // copy then becomes the owner of a hold of its own. A set `hold` also proves that `open` is
    // set.
    LoadCallback deliver = {this, [=](const Any& copy, const Any& arg) {
                                if (hold && copy)
                                    open->Retain(copy.AsObject());
                                request.cb(copy, arg);
                            }};
    auto pool = objectpool::ObjectPoolManager::Instance();
    // Queued leaves it to the pool when the copy is made; otherwise it is made and delivered
    // before Deliver returns.
    if (request.isInst == Inst::Queued)
        pool->GetInstByCb(request.pool, original, deliver, request.arg);
    else
        deliver(pool->GetInst(request.pool, original), request.arg);
}

// Uses no bundle, cache or pool. After the error `callback` still runs, with an empty Ref.
void GameResourceMgr::LoadResourceSyncInEditor(const std::string& assetName, const Type* type,
                                               const LoadCallback& callback, bool,
                                               const Any& argument) {
    auto asset = ResourcesMgr::Load(type ? *type : Node::StaticType(), assetName);
    if (!asset)
        Log::Error("ResourcesLoadAsset asset file is't exists! name:==== " + assetName);
    callback(asset, argument);
}

} // namespace brask::assetmanager
