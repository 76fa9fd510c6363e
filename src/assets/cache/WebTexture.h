// Makes textures of downloaded pictures: smooth when they are drawn small, and, whatever somebody
// uploaded, no larger than a texture can be.
#pragma once

namespace engine {
class Image;
class Texture;
} // namespace engine

Ref<engine::Texture> MakeWebTexture(const engine::Image& image);
