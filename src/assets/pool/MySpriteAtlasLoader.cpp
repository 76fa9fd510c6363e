/*
 * Fetches sprite atlases by tag and keeps them in a map. OnAtlasRequested() gets them from what
 * the client brings along, SyncLoadAsset() from a bundle whose reference count goes up with each
 * arrival; ReleaseAltas() takes one count back and drops the atlas with the last. The listeners
 * are a separate matter: a load doesn't call them, InvokeRegistedDelegateCallBack() does.
 */
#include "assets/pool/MySpriteAtlasLoader.h"

#include "assets/bundles/AssetLoader.h"
#include "assets/bundles/GameResourceMgr.h"
#include "engine/ui/SpriteAtlas.h"

namespace brask::utils {

using assetmanager::AssetLoader;
using engine::SpriteAtlas;

DESCRIBE(MySpriteAtlasLoader, MonoSingleton<MySpriteAtlasLoader>, FIELDS(mDictSpriteAtlasCache))

static std::string BundleOf(const std::string& tag) {
    return Format("prefabs/uispriteatlas/{0}.ab", tag);
}

void MySpriteAtlasLoader::OnAtlasRequested(const std::string& tag,
                                           const Callback<Atlas>& callback) {
    // The callback below writes through this reference, so the load has to finish before Load()
    // returns. A failed one leaves an empty entry, and the next request tries again.
    Atlas& atlas = mDictSpriteAtlasCache[tag];
    if (!atlas)
        AssetLoader::Inst()->Load<SpriteAtlas>(
            "UISpriteAtlas/" + tag,
            [&](const Any& found, const Any&) { atlas = found.As<Atlas>(); });
    callback(Atlas(atlas)); // a copy, as the callback may clear the cache
}

void MySpriteAtlasLoader::SyncLoadAsset(const Callback<Atlas>& callback, const std::string& name) {
    std::string tag = engine::ToLower(name), bundle = BundleOf(tag);
    auto bundles = assetmanager::GameResourceMgr::Instance();
    const Atlas* known = mDictSpriteAtlasCache.Get(tag);
    // With its bundle loaded, a known atlas still takes the long way, so that this request too
    // adds to the count that ReleaseAltas() lowers.
    if (known && *known && !bundles->IsAssetbundleLoaded(bundle))
        return callback(Atlas(*known)); // it didn't come from the bundle
    if (mIsSyncLoadAllAtlas)
        AssetLoader::Inst()->SetLoadPrority(bundle, {.isHigh = true, .isSync = true});
    // Captures copies, since the load may end after this function has returned.
    auto take = [=, this](const Any& loaded, const Any&) {
        auto atlas = loaded.As<Atlas>();
        // Cached and counted before the callback runs, so that it can already use or release the
        // atlas.
        mDictSpriteAtlasCache[tag] = atlas;
        AssetLoader::Inst()->RetainReferenceCount(bundle);
        callback(atlas);
    };
    bundles->LoadResourceAsync(bundle, "", "", &SpriteAtlas::StaticType(), {this, take});
}

void MySpriteAtlasLoader::ReleaseAltas(const std::string& tag) {
    std::string name = engine::ToLower(tag), bundle = BundleOf(name);
    if (!AssetLoader::Inst()->ReleaseReferenceCountIgnoreLifeTime(bundle))
        return;
    // The map's reference goes before the memory of the bundle does.
    mDictSpriteAtlasCache.erase(name);
    AssetLoader::Inst()->ForceReleaseAssetMemoryImmediate(bundle, true);
}

// -- What is there -----------------------------------------------------------------------------------

void MySpriteAtlasLoader::SetAtlasByTag(const std::string& tag, const Atlas& atlas) {
    if (atlas)
        mDictSpriteAtlasCache[engine::ToLower(tag)] = atlas;
}

bool MySpriteAtlasLoader::HasCacheSpriteAtlas(const std::string& tag) const {
    return mDictSpriteAtlasCache.contains(engine::ToLower(tag));
}

Ref<engine::Sprite> MySpriteAtlasLoader::GetSpriteInAtlas(const std::string& tag,
                                                          const std::string& name) const {
    const Atlas* atlas = mDictSpriteAtlasCache.Get(engine::ToLower(tag));
    // An entry can be there and empty, after a load in vain, so both are checked.
    return atlas && *atlas && !name.empty() ? (*atlas)->GetSprite(name) : nullptr;
}

// -- Who wants to hear -------------------------------------------------------------------------------

void MySpriteAtlasLoader::AddSpriteAtlasLoadedListener(const std::string& tag,
                                                       const Loaded& callback) {
    // Listeners go by the tag as it is written, unlike SyncLoadAsset(): "Friend" and "friend" have
    // separate lists.
    mDictDelegates[tag].Add(callback);
}
void MySpriteAtlasLoader::RemoveSpriteAtlasLoadedListener(const std::string& tag,
                                                          const Loaded& callback) {
    mDictDelegates[tag].Remove(callback);
}
void MySpriteAtlasLoader::InvokeRegistedDelegateCallBack(const std::string& tag,
                                                         const Atlas& atlas) {
    mDictDelegates[tag](tag, atlas);
}

} // namespace brask::utils
