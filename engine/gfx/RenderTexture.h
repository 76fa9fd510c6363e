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

    enum class Depth { None, Buffer, Texture }; // Texture: shaders can read it afterwards

    struct Kind {
        // RGBA8 or Half, or Depth for one that has nothing else.
        TextureInfo::Format format = TextureInfo::Format::RGBA8;
        Depth depth = Depth::Buffer;
        int samples = 1; // for each pixel, for smooth edges
        bool operator==(const Kind&) const = default;
    };

    explicit RenderTexture(int width = 1, int height = 1, Depth depth = Depth::Buffer);
    RenderTexture(int width, int height, const Kind& kind);
    ~RenderTexture() override;

    void Resize(int width, int height); // what was in it is lost

    const Kind& GetKind() const { return kind_; }
    Ref<Texture> DepthTexture() const { return depth_; } // none unless the kind asks for it

    unsigned TargetHandle() const { return target_; }

private:
    void MakeTarget();

    unsigned target_ = 0;
    Kind kind_;
    Ref<Texture> depth_;
};

} // namespace engine
