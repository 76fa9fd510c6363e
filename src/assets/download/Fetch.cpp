/*
 * Downloads a bundle and then takes one thing out of it through ResourceManager. The public
 * functions differ in the type they ask for and in the loader they pass to Fetch, which runs it
 * once the download has ended well. Loaders capture the name by value because they run after the
 * caller has returned.
 */
#include "assets/download/Fetch.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Clip.h"

template <class Thing, class Load>
static void Fetch(const std::string& name, DownType type, const Callback<Thing>& came, Load load) {
    auto ended = [=](bool isThere) {
        if (!isThere)
            Log::Warning("ab包下载：" + name + "|失败");
        // The loader runs inside this test, so nothing is made for a receiver that is gone. After
        // a failed download the receiver gets an empty Thing instead.
        if (!came || came.IsAlive())
            came(isThere ? load(*ResourceManager::GetInstance()) : Thing());
    };
    DownLoadController::GetInstance()->Download(name, Callback<bool>(ended), type, true);
}

void FetchCopy(const std::string& name, DownType type, const Callback<Ref<Node>>& came,
               const Ref<Node>& parent) {
    // Whether a parent was given is noted now, because later an empty `parent` could also mean
    // that it was destroyed. Without one the copy is free; with one that is gone, none is made.
    auto load = [=, isFree = !parent](ResourceManager& loaded) {
        return isFree || parent ? loaded.LoadPrefabByBundle(name, parent) : Ref<Node>();
    };
    Fetch(name, type, came, load);
}
void FetchClip(const std::string& name, const Callback<Shared<engine::Clip>>& came) {
    Fetch(name, DownType::Action, came,
          [=](ResourceManager& loaded) { return loaded.LoadAnimationClip(name); });
}
void FetchMaterial(const std::string& name, const Callback<Ref<engine::Material>>& came) {
    Fetch(name, DownType::Material, came,
          [=](ResourceManager& loaded) { return loaded.LoadMaterialByBundle(name); });
}
void FetchTexture(const std::string& name, DownType type,
                  const Callback<Ref<engine::Texture>>& came) {
    Fetch(name, type, came,
          [=](ResourceManager& loaded) { return loaded.LoadTextureByBundle(name); });
}
