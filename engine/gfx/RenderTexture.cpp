/*
 * Keeps a texture together with the backend's target that draws into it, and with a second texture
 * for depth if the kind asks for one. The target is made from the handles of both, so it is made
 * after them and deleted before them, in the destructor as in Resize.
 */
#include "engine/gfx/RenderTexture.h"

#include "engine/base/Type.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"

namespace engine {

DESCRIBE(RenderTexture, Texture)

RenderTexture::RenderTexture(int width, int height, Depth depth)
    : RenderTexture(width, height, Kind{.depth = depth}) {}

RenderTexture::RenderTexture(int width, int height, const Kind& kind)
    : Texture({.width = width,
               .height = height,
               .format = kind.format,
               .alpha = TextureInfo::Alpha::Premultiplied}),
      kind_(kind) {
    // The base class has made the colour texture by now, so its handle and size can be used.
    MakeTarget();
}

RenderTexture::~RenderTexture() {
    Graphics::GetBackend().DeleteTarget(target_);
    DestroyNow(depth_);
}

void RenderTexture::MakeTarget() {
    if (kind_.depth == Depth::Texture)
        depth_ = Create<Texture>(TextureInfo{.width = Width(),
                                             .height = Height(),
                                             .format = TextureInfo::Format::Depth,
                                             .filter = TextureInfo::Filter::Nearest});
    // A depth texture of 0 with `hasDepth` set means Depth::Buffer: depth is there, but not as a
    // texture.
    target_ = Graphics::GetBackend().MakeTarget({.texture = Handle(),
                                                 .depthTexture = depth_ ? depth_->Handle() : 0,
                                                 .format = kind_.format,
                                                 .hasDepth = kind_.depth != Depth::None,
                                                 .width = Width(),
                                                 .height = Height(),
                                                 .samples = kind_.samples});
}

void RenderTexture::Resize(int width, int height) {
    // The same size keeps target and contents, so this may be called every frame.
    if (width == Width() && height == Height())
        return;
    Graphics::GetBackend().DeleteTarget(target_);
    DestroyNow(depth_);
    Remake(width, height);
    MakeTarget();
}

} // namespace engine
