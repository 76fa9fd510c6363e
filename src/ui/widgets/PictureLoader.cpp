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
    if (!loader->Want(name, shown))
        return;
    DownLoadController::GetInstance()->TextureDown(
        name,
        {loader,
         [loader, name, wish = loader->wish_](bool isThere) {
             if (isThere)
                 loader->Take(wish, ResourceManager::GetInstance()->LoadTexture2D(name));
         }},
        type);
}

void PictureLoader::ShowHead(const Ref<engine::Picture>& picture, const std::string& address) {
    auto loader = Of(picture);
    if (loader->Want(address, {}))
        DownLoadController::GetInstance()->HeadIconDown(
            address, {loader, [loader, wish = loader->wish_](const Ref<engine::Texture>& head) {
                          loader->Take(wish, head);
                      }});
}

bool PictureLoader::Want(const std::string& name, const Callback<>& shown) {
    ++wish_; // whatever is still on its way comes too late
    shown_ = shown;
    if (name == wanted_ && texture_ && picture_->Texture() == texture_) {
        shown();
        return false;
    }
    wanted_ = name;
    picture_->SetTexture({});
    return !name.empty();
}

void PictureLoader::Take(int wish, const Ref<engine::Texture>& texture) {
    if (wish != wish_ || !texture)
        return;
    texture_ = texture;
    picture_->SetTexture(texture);
    shown_();
}
