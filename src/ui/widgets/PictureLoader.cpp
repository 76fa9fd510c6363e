#include "ui/widgets/PictureLoader.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Picture.h"

DESCRIBE(PictureLoader, Behaviour)

Ref<PictureLoader> PictureLoader::Of(const Ref<engine::Picture>& picture) {
    auto loader = picture->ThisNode().GetOrAdd<PictureLoader>();
    loader->picture_ = picture;
    return loader;
}

void PictureLoader::Show(const Ref<engine::Picture>& picture, const std::string& name,
                         DownType type, const Callback<>& shown) {
    auto loader = Of(picture);
    loader->shown_ = shown;
    if (!loader->Want(name))
        return;
    DownLoadController::GetInstance()->TextureDown(
        name,
        {loader,
         [loader, name](bool isThere) {
             if (isThere)
                 loader->Take(name, ResourceManager::GetInstance()->LoadTexture2D(name));
         }},
        type);
}

void PictureLoader::ShowHead(const Ref<engine::Picture>& picture, const std::string& address) {
    auto loader = Of(picture);
    if (loader->Want(address))
        DownLoadController::GetInstance()->HeadIconDown(
            address, {loader, [loader, address](const Ref<engine::Texture>& head) {
                          loader->Take(address, head);
                      }});
}

bool PictureLoader::Want(const std::string& name) {
    if (name == wanted_ && picture_->Texture())
        return false;
    wanted_ = name;
    picture_->SetTexture({});
    return !name.empty();
}

void PictureLoader::Take(const std::string& name, const Ref<engine::Texture>& texture) {
    if (name != wanted_ || !texture)
        return;
    picture_->SetTexture(texture);
    shown_();
}
