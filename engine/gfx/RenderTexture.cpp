#include "engine/gfx/RenderTexture.h"

#include "engine/base/Type.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"

namespace engine {

DESCRIBE(RenderTexture, Texture)

RenderTexture::RenderTexture(int width, int height, Depth depth)
    : Texture({.width = width, .height = height, .alpha = TextureInfo::Alpha::Premultiplied}),
      depth_(depth) {
    target_ =
        Graphics::GetBackend().MakeTarget(Handle(), width, height, depth_ == Depth::Buffer);
}

RenderTexture::~RenderTexture() { Graphics::GetBackend().DeleteTarget(target_); }

void RenderTexture::Resize(int width, int height) {
    if (width == Width() && height == Height())
        return;
    Graphics::GetBackend().DeleteTarget(target_);
    Remake(width, height);
    target_ =
        Graphics::GetBackend().MakeTarget(Handle(), width, height, depth_ == Depth::Buffer);
}

} // namespace engine
