#include "assets/cache/ResourceUtility.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "config/account/MainAccountData.h"
#include "engine/gfx/Texture.h"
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
    return engine::FindAsset<Texture>(engine::Replace(path, ".png", "")).value_or(nullptr);
}

void ResourceUtility::SetIcon(const Image& image, const std::string& path, bool) {
    image->SetTexture(FindIcon(path));
}

void ResourceUtility::SetIcon(const std::string& path, bool, const TextureCallback& textureAct) {
    if (auto icon = FindIcon(path))
        textureAct(icon);
}

void ResourceUtility::SetWebIcon(const Image& image, const std::string& iconname,
                                 bool setNativeSize, const Callback<>& callback) {
    auto shown = [=] {
        if (setNativeSize)
            image->SetNativeSize();
        callback();
    };
    if (Cache().ContainsTexture(iconname) && image->Texture() == Cache().LoadTexture2D(iconname))
        return shown();
    PictureLoader::Show(image, iconname, DownType::Texture, shown);
}

void ResourceUtility::GetWebTexture(const std::string& address, const TextureCallback& cb) {
    Hub().HeadIconDown(address, cb);
}

// -- Avatars -------------------------------------------------------------------------------------------

void ResourceUtility::GetCloth(const std::string& clothName,
                               const Callback<std::string, Ref<Node>>& cb, bool loadFromLocal,
                               bool showload) {
    if (clothName.empty())
        return cb(clothName, {});
    auto build = [=] { cb(clothName, Cache().LoadPrefab(clothName, {}, "", true)); };
    if (Cache().HasAssetBundle(clothName))
        return build();
    if (loadFromLocal)
        return ABLoaderManager::GetInstance()->LoadLocalResource(
            "sub2", "Assets/Artist/Charactor/SpecialCloth/" + clothName + ".prefab",
            [=](const Ref<Object>& cloth) { cb(clothName, cloth.As<Node>()); });
    auto spinner = showload ? UILoading::Instance() : nullptr;
    if (spinner)
        spinner->Show();
    Hub().Download(
        clothName,
        [=](bool isThere) {
            if (spinner)
                spinner->Hide();
            if (isThere)
                build();
            else
                cb(clothName, {});
        },
        DownType::SceneDef, true);
}

void ResourceUtility::LoadCloth(const std::string& clothName, const Callback<std::string>& cb,
                                bool isLoadFromLocal) {
    if (isLoadFromLocal)
        return cb(clothName);
    Hub().Download(clothName, [=](bool) { cb(clothName); }, DownType::SceneDef, true);
}

void ResourceUtility::LoadTexture(const std::string& texName, const Callback<std::string>& cb) {
    Hub().TextureDown(texName, [=](bool) { cb(texName); }, DownType::Mapping);
}

void ResourceUtility::GetTextureAsync(const std::string& name,
                                      const TextureCallback& loadCompleteCb) {
    if (!name.empty())
        Hub().TextureDown(
            name,
            [=](bool isThere) { loadCompleteCb(isThere ? Cache().LoadTexture2D(name) : nullptr); },
            DownType::Mapping);
}

void ResourceUtility::GetMaskTextureAsync(const std::string& name,
                                          const TextureCallback& loadCompleteCb) {
    if (name.empty())
        return;
    if (Cache().ContainsTexture(name))
        return loadCompleteCb(Cache().LoadTexture2D(name));
    Hub().HeadIconDown(MainAccountData::Instance()->cdn_url + "/mask/" + name, loadCompleteCb);
}

void ResourceUtility::ClearChildren(const NodeOf& go, int startindex) {
    auto children = go->Children();
    for (int i = startindex; i < int(children.size()); ++i)
        Destroy(children[i]);
}

} // namespace VantaClient
