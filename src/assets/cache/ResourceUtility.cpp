/*
 * Gets icons for widgets, and garments, textures and masks for avatars, from the nearest source
 * that has them. For avatars that is first the memory and what the client brings, then a store
 * pack on Android or else the content server. Bundles and most textures end up in ResourceManager,
 * so the steps pass on a name and a bool, and the last one looks the thing up by name. Callbacks
 * may run before the call returns, when the thing is at hand, or later.
 */
#include "assets/cache/ResourceUtility.h"

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/PackageRows.h"
#include "engine/device/Device.h"
#include "engine/files/Bundle.h"
#include "engine/gfx/Texture.h"
#include "engine/models/LoadModels.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Picture.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/PictureLoader.h"

namespace VantaClient {

using engine::Texture;

static ResourceManager& Cache() { return *ResourceManager::GetInstance(); }
static DownLoadController& Hub() { return *DownLoadController::GetInstance(); }

// -- Pictures ------------------------------------------------------------------------------------------

static Ref<Texture> FindIcon(const std::string& path) {
    // Assets are looked up without ".png", so "ui/coin.png" is sought as "ui/coin". Null if there
    // is none.
    return engine::FindAsset<Texture>(engine::Replace(path, ".png", "")).value_or(nullptr);
}

// A missing icon empties the image, as null is set as its texture.
void ResourceUtility::SetIcon(const Image& image, const std::string& path, bool) {
    image->SetTexture(FindIcon(path));
}

// Unlike the overload above, this stays silent when the icon is missing: `textureAct` isn't
// called.
void ResourceUtility::SetIcon(const std::string& path, bool, const TextureCallback& textureAct) {
    if (auto icon = FindIcon(path))
        textureAct(icon);
}

void ResourceUtility::SetWebIcon(const Image& image, const std::string& iconname,
                                 bool setNativeSize, const Callback<>& callback) {
    // Captures copies, since it may run after this function has returned. The size is set here and
    // not earlier because it depends on the texture then shown.
    auto shown = [=] {
        if (setNativeSize)
            image->SetNativeSize();
        callback();
    };
    // An image that already shows this texture isn't loaded again, but the callback still comes.
    // ContainsTexture is asked first, as LoadTexture2D logs a warning for an unknown name.
    if (Cache().ContainsTexture(iconname) && image->Texture() == Cache().LoadTexture2D(iconname))
        return shown();
    PictureLoader::Show(image, iconname, DownType::Texture, shown);
}

void ResourceUtility::SetWebPhotoIcon(const Image& image, const std::string& address) {
    PictureLoader::ShowHead(image, address);
}

void ResourceUtility::GetWebTexture(const std::string& address, const TextureCallback& cb) {
    Hub().HeadIconDown(address, cb);
}

// -- Avatars -------------------------------------------------------------------------------------------

// What is never in the store's packs.
static const std::set<std::string_view> notInPacks = {
    "male_btm005", "toufa6", "ma_top009", "fe_toufa10", "fe_btm008", "fe_sh004", "fe_top006",
    // Textures
    "fe_head_d.png", "fe_body_d.png", "m_head_d005.png", "ma_top009_d2.png", "m_body_d005.png",
    "fe_top006_d2.png", "fe_jiemao1.png", "fe_man01_d.png", "fe_eyemask_man01.png",
    "fe_man01_saihong.png", "fe_man01_yanzhuang.png", "eye03.png", "fe_man01_meimao.png",
    "fe_girl34_meimao.png", "eye03_huanse.png", "mask_huanse_man01.png", "fe_girl33_saihong.png",
    "fe_girl33_yanzhuang.png", "eye_mask.png", "mask_huanse.png", "mask_huanse_girl34.png",
    // Masks
    "fe_btm008_mask.png", "fe_sh004_mask.png", "fe_top006_mask.png", "ma_top009_mask.png",
    "male_btm005_mask.png"};

// The pack that has it; "" when the content server does.
static std::string PackOf(const std::string& name) {
    // Both settings must be on, the system must be Android and the name must not be listed above.
    // Even then a name without a row in the table gives "", so it is downloaded from the content
    // server.
    bool usesPacks = GameDefine::ClothLoadFromGoogle && GameDefine::LoadFromGoogleSubpackage &&
                     engine::Device::System() == "android" && !notInPacks.contains(name);
    auto pack = usesPacks ? CfgManager::Instance().GetGoogle_Package(name) : nullptr;
    return pack ? std::string(pack->package_name) : "";
}

// Whichever source is used, `done` hears only whether it worked; callers then take the bundle from
// the cache under the same name.
static void GetBundle(const std::string& name, const Callback<bool>& done) {
    std::string pack = PackOf(name);
    if (pack.empty())
        Hub().Download(name, done, DownType::SceneDef, true, DownLoadController::For::Avatar);
    else
        ABLoaderManager::GetInstance()->LoadAssetBundleFromPack(pack, name, done);
}

// Masks and the like lie beside the garments that the client brings along.
static bool IsAtHand(const std::string& name) {
    // For textures, unlike the method of the same name in ResourceManager, which is for bundles.
    // One that is found among the client's files is added to the cache, so the next call ends
    // here.
    if (Cache().ContainsTexture(name))
        return true;
    auto file = engine::Content::Find("models/avatar/" + name);
    // A missing file and one that can't be loaded both end as a failed result, so one test covers
    // both.
    auto texture = file ? engine::LoadAsset(Texture::StaticType(), name, *file)
                        : engine::Failure(file.error());
    if (texture)
        Cache().AddTexture(name, texture->As<Texture>(), DownType::Mapping);
    return bool(texture);
}

static void GetTexture(const std::string& name, const Callback<bool>& done) {
    if (IsAtHand(name))
        return done(true);
    std::string pack = PackOf(name);
    if (pack.empty())
        Hub().TextureDown(name, done, DownType::Mapping, DownLoadController::For::Avatar);
    else
        ABLoaderManager::GetInstance()->LoadTextureFromPack(pack, name, DownType::Mapping, done);
}

// Tries the cache and the client's own bundles first, even if `loadFromLocal` is set. That flag
// then chooses the local package instead of a download, without falling back to one. An empty name
// or a failed download gives the callback an empty node, so it must check for that.
void ResourceUtility::GetCloth(const std::string& clothName,
                               const Callback<std::string, Ref<Node>>& cb, bool loadFromLocal,
                               bool showload) {
    if (clothName.empty())
        return cb(clothName, {});
    // Makes a new node at each call, so two avatars in the same garment don't share one.
    auto build = [=] { cb(clothName, Cache().LoadPrefabByBundle(clothName)); };
    if (Cache().IsAtHand(clothName))
        return build();
    if (loadFromLocal)
        return ABLoaderManager::GetInstance()->LoadLocalResource(
            "sub2", "Assets/Artist/Charactor/SpecialCloth/" + clothName + ".prefab",
            [=](const Ref<Object>& cloth) { cb(clothName, cloth.As<Node>()); });
    auto busy = std::make_shared<Awaited>(); // it comes also for who has gone elsewhere
    // Set before the request: an answer that came within the call would clear it first, and
    // setting it afterwards would leave it on. The callback shares ownership, so it lives until
    // the answer.
    busy->Set(showload);
    GetBundle(clothName, [=](bool isThere) {
        busy->Set(false);
        if (isThere)
            build();
        else
            cb(clothName, {});
    });
}

// Prepares a garment ahead of its use. The callback gets the name alone, also after a failed
// download, so it means that the attempt is over and not that the garment is there. With
// `isLoadFromLocal` nothing is prepared.
void ResourceUtility::LoadCloth(const std::string& clothName, const Callback<std::string>& cb,
                                bool isLoadFromLocal) {
    if (isLoadFromLocal)
        return cb(clothName);
    GetBundle(clothName, [=](bool isThere) {
        auto bundle = isThere ? Cache().GetAssetBundle(clothName) : nullptr;
        if (!bundle)
            return cb(clothName);
        // Models are named without their extension: a main asset "x/coat.prefab" is asked for as
        // "x/coat".
        const std::string& file = bundle->Info().main;
        engine::LoadModelsLater({file.substr(0, file.rfind('.'))}, [=] { cb(clothName); });
    });
}

// The result is dropped: as in LoadCloth, the callback only marks the end of the attempt.
void ResourceUtility::LoadTexture(const std::string& texName, const Callback<std::string>& cb) {
    GetTexture(texName, [=](bool) { cb(texName); });
}

void ResourceUtility::GetTextureAsync(const std::string& name,
                                      const TextureCallback& loadCompleteCb) {
    // For an empty name the callback isn't called at all, unlike in GetCloth, so a caller must not
    // wait for it. A texture that can't be had is reported as null.
    if (!name.empty())
        GetTexture(name, [=](bool isThere) {
            loadCompleteCb(isThere ? Cache().LoadTexture2D(name) : nullptr);
        });
}

// Differs from GetTextureAsync in its last sources: the server is asked in its "mask" folder, and
// HeadIconDown hands over the texture itself instead of a bool. One from a pack is filed under
// Texture, not Mapping, which decides the type it is cleared with.
void ResourceUtility::GetMaskTextureAsync(const std::string& name,
                                          const TextureCallback& loadCompleteCb) {
    if (name.empty())
        return;
    if (IsAtHand(name))
        return loadCompleteCb(Cache().LoadTexture2D(name));
    std::string pack = PackOf(name);
    if (pack.empty())
        return Hub().HeadIconDown(MainAccountData::Instance()->cdn_url + "/mask/" + name,
                                  loadCompleteCb);
    ABLoaderManager::GetInstance()->LoadTextureFromPack(
        pack, name, DownType::Texture,
        [=](bool isThere) { loadCompleteCb(isThere ? Cache().LoadTexture2D(name) : nullptr); });
}

// Keeps the children before `startindex`: with five children, 2 destroys the last three, 0
// destroys all, and 5 or more none. It must not be negative, as it is used as an index unchecked.
void ResourceUtility::ClearChildren(const NodeOf& go, int startindex) {
    auto children = go->Children();
    for (int i = startindex; i < int(children.size()); ++i)
        Destroy(children[i]);
}

} // namespace VantaClient
