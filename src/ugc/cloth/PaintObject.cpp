#include "ugc/cloth/PaintObject.h"

#include "engine/data/Encode.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/TextureImage.h"

DESCRIBE(PaintObject, Behaviour)

void PaintObject::Reload(const std::string& painting) {
    shown_ = painting;
    auto bytes = engine::FromBase64(painting);
    if (!bytes)
        return Log::Warning("a painted garment has a bad picture: " + bytes.error());
    engine::Image::DecodeLater(
        *bytes,
        {this, [=, this](const Result<engine::Image>& image) {
             if (!image)
                 return Log::Warning("a painted garment has a bad picture: " + image.error());
             if (painting != shown_)
                 return;
             Destroy(std::exchange(PaintTexture, engine::MakeTexture(*image)));
             auto mesh = ThisNode().GetBelow<engine::SkinnedMeshRenderer>(Inactive::Include);
             if (auto material = mesh ? mesh->OwnMaterial() : nullptr)
                 for (const char* picture : {"_BaseMap", "_EmissionMap"})
                     material->SetTexture(picture, PaintTexture);
         }});
}

void PaintObject::Destroyed() { Destroy(PaintTexture); }
