// RenderTexture: a texture that can be drawn into, with a depth buffer. Its pixels can be read as
// soon as something was drawn.
//
//   auto photo = Create<RenderTexture>(512, 512);
//   Graphics::SetTarget(photo);
//   Graphics::Clear(Colour::Clear);
//   ... draw ...
//   Graphics::SetTarget(nullptr);
//   SavePng("photo.png", *photo); // TextureImage.h
#pragma once

#include "engine/gfx/Texture.h"

namespace engine {

class RenderTexture final : public Texture {
    DESCRIBED(RenderTexture)

    enum class Depth { None, Buffer };

    explicit RenderTexture(int width = 1, int height = 1, Depth depth = Depth::Buffer);
    ~RenderTexture() override;

    void Resize(int width, int height); // what was in it is lost

    unsigned TargetHandle() const { return target_; }

private:
    unsigned target_ = 0;
    Depth depth_;
};

} // namespace engine
