/*
 * Fetches a picture by its path and puts it on the surface once it is there. Requests can overlap,
 * so the last path asked for decides which of them may still show.
 */
#include "components/boards/drawing/BoardPicture.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/draw/Renderer.h"

DESCRIBE(BoardPicture, Behaviour)

void BoardPicture::Show(const std::string& path, const Callback<>& shown) {
    asked_ = path;
    auto show = [=, this] {
        // If a slow download ends after a newer request, neither its picture nor its callback is
        // used.
        if (path != asked_)
            return;
        SetMeshTexture(ResourceManager::GetInstance()->LoadTexture2D(path));
        shown();
    };
    DownLoadController::GetInstance()->TextureWhenThere(path, {this, show}, DownType::Album);
}

void BoardPicture::SetMeshTexture(const Ref<engine::Texture>& texture) {
    auto surface = ThisNode().FindDeep("pm");
    // A thing without the surface, its renderer or a material is left as it is.
    auto renderer = surface ? surface->Get<engine::Renderer>() : nullptr;
    if (auto material = renderer ? renderer->OwnMaterial() : nullptr)
        material->SetTexture("_BaseMap", texture);
}
