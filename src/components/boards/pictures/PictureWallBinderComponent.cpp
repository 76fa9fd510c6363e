/*
 * Puts the chosen pictures on the material of the surface node, asking for their downloads both at
 * the start and when the thing is switched on. A lone picture is set by the callback of its
 * download. Several are shown in turn by PerFrame, which looks for each in the cache and so needs
 * no word from the downloads. Both ways end at the same material slot, and without a material
 * neither does anything.
 */
#include "components/boards/pictures/PictureWallBinderComponent.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Shader.h"
#include "engine/gfx/Texture.h"

#include <algorithm>

DESCRIBE(PictureWallBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(PictureSegment, Record, FIELDS(pathUrl, name, isexternalPath))
DESCRIBE(PictureCollectSaveData, ComponentData,
         FIELDS(pictureSegments, widthAspect, HeightAspect, intervaltime))
} // namespace ObjComponentConfig

void PictureWallBinderComponent::InitComplete() {
    // Empty entries have to go first, because DownLoadEffect and PerFrame follow each pointer
    // without a check.
    std::erase(data->pictureSegments, nullptr);
    auto surface = ThisNode().FindDeep("pm");
    auto renderer = surface ? surface->Get<engine::Renderer>() : nullptr;
    myMat = renderer ? renderer->OwnMaterial() : nullptr;
    if (myMat) {
        myMat->SetShader(engine::Shader::Find("unlit"));
        myMat->SetColour("_BaseColor", Colour::White);
    }
    DownLoadEffect();
}
void PictureWallBinderComponent::SwitchKind(bool on) {
    SetEnabled(on);
    // PerFrame then tries an entry in each frame until one is there, instead of waiting out the
    // rest of the interval.
    isEmpty_ = true;
    if (on)
        DownLoadEffect();
    else if (myMat)
        myMat->SetTexture("_BaseMap", {});
}
void PictureWallBinderComponent::Destroyed() {
    // The map is shared by the walls of a world. It is emptied before the copies are destroyed, so
    // no later lookup finds a dead texture.
    for (const auto& [source, copies] : std::exchange(*cunzai, {}))
        for (const auto& [shape, copy] : copies)
            Destroy(copy);
}

void PictureWallBinderComponent::DownLoadEffect() {
    for (const auto& picture : data->pictureSegments) {
        const std::string path = picture->pathUrl;
        auto show = [=, this] {
            // Checked when the picture arrives, since the wall may have been switched off by then.
            // With several pictures the callback leaves the surface to PerFrame.
            if (myMat && IsEnabled() && data->pictureSegments.size() == 1)
                myMat->SetTexture("_BaseMap", ResourceManager::GetInstance()->LoadTexture2D(path));
        };
        DownLoadController::GetInstance()->TextureWhenThere(path, {this, show}, DownType::Texture);
    }
}

// The last picture stays until the next one is there. An empty wall takes the first that comes.
void PictureWallBinderComponent::PerFrame() {
    if (!data || data->pictureSegments.size() <= 1 || !myMat)
        return;
    temporaryTime -= Clock::FrameTime();
    if (temporaryTime >= 0 && !isEmpty_)
        return;
    temporaryTime = data->intervaltime;
    if (++index >= int(data->pictureSegments.size())) {
        // The next increment makes this 0, so the round begins again with the first picture.
        index = -1;
        return;
    }
    const std::string path = data->pictureSegments[std::size_t(index)]->pathUrl;
    if (ResourceManager::GetInstance()->ContainsTexture(path)) {
        myMat->SetTexture("_BaseMap", ResourceManager::GetInstance()->LoadTexture2D(path));
        isEmpty_ = false;
    }
}

Ref<engine::Texture> PictureWallBinderComponent::ScreenPictrueAspect(
    const Ref<engine::Texture>& texture) const {
    float width = float(texture->Width()), height = float(texture->Height());
    float is = width / height;
    // If either side of the wanted shape is 0 or less, the source keeps its own shape and nothing
    // is cut off.
    float wanted = data->widthAspect > 0 && data->HeightAspect > 0
                       ? float(data->widthAspect) / float(data->HeightAspect)
                       : is;
    // At most one side shrinks. A source of 1000 x 1000 for 16:9 keeps its width, and its height
    // becomes 1000 / 1.78, so 562. The cut then starts at left 0, bottom 219. The lower limit of 1
    // keeps a very narrow source from giving an empty texture.
    int newWidth = std::max(int(width / std::max(1.f, is / wanted)), 1);
    int newHeight = std::max(int(height / std::max(1.f, wanted / is)), 1);
    int left = (texture->Width() - newWidth) / 2, bottom = (texture->Height() - newHeight) / 2;
    auto copy = Create<engine::Texture>(engine::TextureInfo{.width = newWidth, .height = newHeight},
                                        texture->Read(left, bottom, newWidth, newHeight));
    Destroy(std::exchange((*cunzai)[texture][is], copy));
    return copy;
}
