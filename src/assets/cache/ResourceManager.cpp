/*
 * Keeps downloaded things in maps by name and hands them out again; a lookup that finds nothing
 * gives an empty result. A texture or bundle counts as present only while its reference is still
 * set, so a dead entry can be filled anew, while the other maps keep the first value under a name.
 * One bundle may stand under several names and is unloaded with the last of them. ClearResource
 * empties the pictures, sounds, materials and bundles; texts and the paths of models stay.
 */
#include "assets/cache/ResourceManager.h"

#include "assets/cache/AssetBundle.h"
#include "core/util/Utils.h"
#include "engine/AssetUse.h"
#include "engine/Classes.h"
#include "engine/files/Files.h"
#include "engine/gfx/Material.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Clip.h"
#include "engine/sound/SoundClip.h"
#include "engine/templates/Template.h"

DESCRIBE(ResourceManager, BaseManager<ResourceManager>, FIELDS(texture2dDic, materialDic, clipDic))

using engine::Texture;

// -- Pictures ------------------------------------------------------------------------------------------

// Whoever made a texture may have destroyed it since. Then it can come again.
bool ResourceManager::ContainsTexture(const std::string& name) const {
    const Ref<Texture>* texture = texture2dDic.Get(name);
    return texture && *texture;
}

// The name joins the set of its type even if an earlier texture is kept, so a name added under two
// types stands in both sets. The texture must be set, as it is given its name first.
void ResourceManager::AddTexture(const std::string& name, const Ref<Texture>& texture,
                                 DownType type) {
    texture->SetName(name);
    textureListType[type].insert(name);
    // Assigned rather than emplaced: a destroyed texture still has its entry, and emplace would
    // leave that in place.
    if (!ContainsTexture(name))
        texture2dDic[name] = texture;
}

Ref<Texture> ResourceManager::LoadTexture2D(const std::string& name) {
    if (ContainsTexture(name))
        return texture2dDic.at(name);
    Log::Warning("Texture2D  Not Exist:" + name);
    return {};
}

void ResourceManager::ClearTexture2d(const std::string& name) {
    // The pointer leads into the map's entry, so the texture is let go of before the entry is
    // erased.
    if (const Ref<Texture>* texture = texture2dDic.Get(name))
        engine::LetGoOf(*texture);
    texture2dDic.erase(name);
}

// An avatar may still wear some of them.
template <class T>
static void LetGoOfAll(Map<std::string, Ref<T>>& assets) {
    // The map is emptied before the first asset is let go of, so nothing that happens meanwhile
    // can find an asset in it or disturb the loop.
    for (const auto& [name, asset] : std::exchange(assets, {}))
        engine::LetGoOf(asset);
}

void ResourceManager::CleraTexture() { LetGoOfAll(texture2dDic); }

void ResourceManager::CleraTextureByType(DownType type) {
    // A name that also stands under another type loses its texture too. Clearing that other type
    // later finds no entry for it and does nothing.
    for (const std::string& name : std::exchange(textureListType[type], {}))
        ClearTexture2d(name);
}

// -- Materials, sounds and files -----------------------------------------------------------------------

static std::string PlainName(const std::string& path) {
    // "ui/hall.click.wav" gives "hall.click": only the last extension goes. Without a slash, npos
    // + 1 is 0 and the whole name is taken; without a dot, nothing is cut off.
    std::string name = path.substr(path.find_last_of("/\\") + 1);
    return name.substr(0, name.rfind('.'));
}

void ResourceManager::AddMaterial(const std::string& name, const Ref<engine::Material>& material) {
    materialDic.emplace(name, material);
}

void ResourceManager::AddAudio(const std::string& name, const Ref<engine::SoundClip>& clip) {
    clipDic.emplace(name, clip);
}

Ref<engine::SoundClip> ResourceManager::GetAudioClip(const std::string& name) {
    // AddAudio stores a clip under its name unchanged, so this finds just those that were added
    // with a plain name ending in ".mp3".
    const auto* clip = clipDic.Get(PlainName(name) + ".mp3");
    return clip ? *clip : nullptr;
}

void ResourceManager::AddJsonFile(const std::string& name, const std::string& text) {
    jsonFileDic.emplace(name, text);
}

Text ResourceManager::GetJsonFileText(const std::string& name) {
    const std::string* text = jsonFileDic.Get(PlainName(name) + ".json");
    return text ? Text(*text) : Text();
}

void ResourceManager::AddTextAssets(const std::string& name, const std::string& bytes) {
    textAssets.emplace(name, bytes);
}

void ResourceManager::AddObjPath(const std::string& name, const std::string& path) {
    objprefabDic.emplace(name, path);
}

Ref<engine::Model> ResourceManager::LoadObj(const std::string& name) {
    const std::string* known = objprefabDic.Get(name);
    if (!known) {
        Log::Error("Can't find prefab:" + name);
        return {};
    }
    engine::RegisterClasses();
    // A copy, because erasing the entry below would destroy the string that `known` points to.
    const std::string path = *known;
    const std::size_t slash = path.rfind('/');
    auto folder = std::make_shared<engine::FolderSource>(path.substr(0, slash));
    // The path is split at its last slash: "d/m/a.glb" is opened as "a.glb" within the folder
    // "d/m".
    auto model =
        engine::LoadAsset(engine::Model::StaticType(), name, {folder, path.substr(slash + 1)});
    if (model)
        return model->As<engine::Model>();
    Log::Error("Can't find prefab:" + path + ", " + model.error());
    // The name must go along with the file. AddObjPath doesn't replace a known name, and
    // ContainsObjPath would go on reporting a file that is gone.
    objprefabDic.erase(name);
    (void)engine::Files::RemoveFile(path);
    return {};
}

Ref<Node> ResourceManager::GetPrefabByKey(const std::string& prefabName) {
    auto model = LoadObj(prefabName);
    return model ? model->Build() : Ref<Node>();
}

// -- Bundles -------------------------------------------------------------------------------------------

void ResourceManager::AddSceneBundle(const std::string& abname, const Ref<AssetBundle>& bundle) {
    // The second bundle is surplus only if it isn't kept under any name. When the very same bundle
    // is added again, unloading it would take it from those who use it.
    if (!ContainsBundle(abname))
        sceneassetbundle[abname] = bundle;
    else if (!IsKept(bundle)) // two downloads have brought it
        bundle->Unload();
}

// Whether it is kept under any name: others may need it by that.
bool ResourceManager::IsKept(const Ref<AssetBundle>& bundle) const {
    return std::ranges::any_of(sceneassetbundle,
                               [&](const auto& other) { return other.second == bundle; });
}

bool ResourceManager::ContainsBundle(const std::string& abname) const {
    return bool(GetAssetBundle(abname));
}

bool ResourceManager::IsAtHand(const std::string& abname) {
    // Looked for by the last part of its name but kept under the full one: "room/hall" opens
    // "hall" and is stored as "room/hall". After that the first test finds it.
    if (!ContainsBundle(abname))
        if (auto thing = AssetBundle::OpenInstalled(abname.substr(abname.rfind('/') + 1)))
            AddSceneBundle(abname, thing);
    return ContainsBundle(abname);
}

Ref<AssetBundle> ResourceManager::GetAssetBundle(const std::string& name) const {
    const Ref<AssetBundle>* bundle = sceneassetbundle.Get(name);
    return bundle ? *bundle : nullptr;
}

void ResourceManager::UnloadAB(const std::string& name) {
    auto bundle = GetAssetBundle(name);
    // Erased before IsKept is asked, which would otherwise find this very entry. With one bundle
    // under "a" and "b", unloading "a" only drops the name, and unloading "b" then closes the
    // bundle.
    sceneassetbundle.erase(name);
    if (bundle && !IsKept(bundle))
        bundle->Unload();
}

Ref<Object> ResourceManager::LoadMain(const Type& type, const std::string& abname) {
    auto bundle = GetAssetBundle(abname);
    return bundle ? bundle->Load(type, abname) : nullptr;
}

Ref<engine::Material> ResourceManager::LoadMaterialByBundle(const std::string& abname) {
    return LoadAssetBundle<engine::Material>(abname);
}
Ref<Texture> ResourceManager::LoadTextureByBundle(const std::string& abname) {
    return LoadAssetBundle<Texture>(abname);
}
Shared<engine::Clip> ResourceManager::LoadAnimationClip(const std::string& abname) {
    auto bundle = GetAssetBundle(abname);
    return bundle ? bundle->LoadClip(abname) : nullptr;
}

// Both ways of making a prefab pass through here, so a failure is logged once and the caller gets
// an empty node.
static Ref<Node> Made(const std::string& name, const Ref<Node>& node) {
    if (!node)
        Log::Error("Can't find prefab:" + name);
    return node;
}
Ref<Node> ResourceManager::LoadPrefabByBundle(const std::string& abname, const Ref<Node>& parent) {
    auto bundle = GetAssetBundle(abname);
    return Made(abname, bundle ? bundle->Build(abname, parent) : nullptr);
}
Ref<Node> ResourceManager::LoadPrefab(const std::string& name, const Ref<Node>& parent) {
    return Made(name, engine::TemplateExists(name) ? engine::BuildTemplate(name, parent) : nullptr);
}

void ResourceManager::ClearResource() {
    Log::Info("ClearResource");
    // UnloadAB erases one entry each time, which ends the loop; a range-for would lose its place.
    // The name is copied because the key dies with its entry.
    while (!sceneassetbundle.empty())
        UnloadAB(std::string(sceneassetbundle.begin()->first));
    LetGoOfAll(clipDic);
    LetGoOfAll(materialDic);
    CleraTexture();
    // Comes after the maps are emptied, when they no longer refer to what was let go of.
    brask::Utils::ExcuteEngineGC(true);
    brask::Utils::ClearCache();
}
