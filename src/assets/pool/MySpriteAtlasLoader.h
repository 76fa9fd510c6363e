// MySpriteAtlasLoader: folders of pictures, by tags: those that the client brings along, and those of the
// bundles "prefabs/uispriteatlas/TAG.ab".
//
//   atlases->SyncLoadAsset({this, &FriendView::OnPictures}, "friend");
//   atlases->ReleaseAltas("friend"); // once for each time that it came
//
// Not in use yet: OnAtlasRequested, ReleaseAltas, SetAtlasByTag, HasCacheSpriteAtlas, GetSpriteInAtlas,
// AddSpriteAtlasLoadedListener, RemoveSpriteAtlasLoadedListener, InvokeRegistedDelegateCallBack.
#pragma once

#include "core/Singleton.h"

namespace engine {
class Sprite;
class SpriteAtlas;
} // namespace engine

namespace brask::utils {

class MySpriteAtlasLoader final : public MonoSingleton<MySpriteAtlasLoader> {
    DESCRIBED(MySpriteAtlasLoader)

    using Atlas = Ref<engine::SpriteAtlas>;
    bool mIsSyncLoadAllAtlas = false; // before everything else, and while everybody waits

    // One that the client brings along, at once; none when it doesn't.
    void OnAtlasRequested(const std::string& tag, const Callback<Atlas>& callback);
    // One of a bundle.
    void SyncLoadAsset(const Callback<Atlas>& callback, const std::string& tag);
    void LoadSpriteAtlas(const std::string& tag) { SyncLoadAsset({}, tag); }
    void ReleaseAltas(const std::string& tag); // the last one closes the bundle

    void SetAtlasByTag(const std::string& tag, const Atlas& atlas);
    bool HasCacheSpriteAtlas(const std::string& tag) const; // also when it was asked for in vain
    Ref<engine::Sprite> GetSpriteInAtlas(const std::string& tag, const std::string& name) const;
    void ClearCache() { mDictSpriteAtlasCache.clear(); }

    using Loaded = Callback<std::string, Atlas>;
    void AddSpriteAtlasLoadedListener(const std::string& tag, const Loaded& callback);
    void RemoveSpriteAtlasLoadedListener(const std::string& tag, const Loaded& callback);
    void InvokeRegistedDelegateCallBack(const std::string& tag, const Atlas& atlas);

private:
    Map<std::string, Atlas> mDictSpriteAtlasCache;
    Map<std::string, engine::Listeners<std::string, Atlas>> mDictDelegates;
};

} // namespace brask::utils
