/*
 * Gathers vectors in one growing array between Clear and Send, handing out their places as
 * indices, and uploads the array to a float texture, 1024 to a row, that the shaders read.
 */
#include "engine/draw/DrawNumbers.h"

#include "engine/gfx/Graphics.h"

namespace engine {

constexpr std::size_t Width = 1024; // as in mesh.glsl

void DrawNumbers::Clear() {
    numbers_.clear();
    shared_.clear();
    ++turn_;
}

int DrawNumbers::Add(std::size_t count) {
    std::size_t place = numbers_.size();
    if (place + count > Width * Texture::LargestSide)
        throw Error("too much stands in one picture");
    numbers_.resize(place + count);
    return int(place);
}

void DrawNumbers::Send() {
    Ref<Texture>& texture = textures_[turn_ % 3];
    int rows = std::max(1, int((numbers_.size() + Width - 1) / Width));
    // Whole rows are uploaded, so 1500 numbers are padded to 2048 in 2 rows; a new texture then
    // gets 2 + 1 + 8 = 11 rows to grow into.
    numbers_.resize(rows * Width);
    if (!texture || texture->Height() < rows) {
        DestroyNow(texture);
        texture = Create<Texture>(
            TextureInfo{.width = int(Width),
                        .height = std::min(rows + rows / 2 + 8, Texture::LargestSide),
                        .format = TextureInfo::Format::Float});
    }
    texture->Update(0, 0, Width, rows,
                    {reinterpret_cast<const std::uint8_t*>(numbers_.data()),
                     numbers_.size() * sizeof(Vector4)});
    Graphics::Shared().Set("numbers", texture);
}

} // namespace engine
