/*
 * Keeps the pixels of textures in ordinary memory, so that they can be read back without a
 * graphics processor. The first write makes a texture's block; until then it reads as zeros.
 * BeginReading copies the pixels at once and FinishReading hands the copy over some calls later,
 * so writes in between don't show in it.
 */
#include "engine/gfx/NullBackend.h"

#include <cstring>

namespace engine {

namespace {

// Copies rows between the whole texture and a part of it.
void CopyRows(
    const TextureInfo& info, int x, int y, int width, int height,
    const std::function<void(std::size_t whole, std::size_t part, std::size_t bytes)>& copy) {
    // The whole texture steps by its own width, the part is packed tightly: at x 1, y 2 of a
    // texture 4 wide with 4 bytes a pixel, the whole starts at byte 36, the part at 0.
    std::size_t size = info.BytesPerPixel();
    for (int row = 0; row < height; ++row)
        copy((std::size_t(y + row) * info.width + x) * size, std::size_t(row) * width * size,
             width * size);
}

} // namespace

void NullBackend::WriteTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                               int height, const std::uint8_t* pixels) {
    auto& kept = pixels_[texture];
    // calloc clears the block, so what a partial write leaves out still reads as zeros.
    if (!kept)
        kept.reset(static_cast<std::uint8_t*>(
            std::calloc(std::size_t(info.width) * info.height, info.BytesPerPixel())));
    CopyRows(info, x, y, width, height,
             [&](std::size_t whole, std::size_t part, std::size_t bytes) {
                 std::memcpy(&kept[whole], pixels + part, bytes);
             });
}

void NullBackend::ReadTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                              int height, std::uint8_t* pixels) {
    auto kept = pixels_.find(texture);
    CopyRows(info, x, y, width, height,
             [&](std::size_t whole, std::size_t part, std::size_t bytes) {
                 if (kept == pixels_.end())
                     std::memset(pixels + part, 0, bytes);
                 else
                     std::memcpy(pixels + part, &kept->second[whole], bytes);
             });
}

unsigned NullBackend::BeginReading(unsigned texture, int width, int height) {
    auto& [copy, frames] = readings_[++last_];
    frames = readingTakes;
    copy.resize(std::size_t(width) * height * 4);
    if (auto kept = pixels_.find(texture); kept != pixels_.end())
        std::copy_n(kept->second.get(), copy.size(), copy.begin());
    return Tag(last_);
}

bool NullBackend::FinishReading(unsigned reading, std::span<std::uint8_t> pixels) {
    auto begun = readings_.find(Name(reading));
    // Answers as finished, or the caller would ask for ever.
    if (begun == readings_.end()) { // under another backend
        std::ranges::fill(pixels, 0);
        return true;
    }
    // Each call counts as a frame: with 2, two calls give false and the third gives the pixels.
    if (begun->second.frames-- > 0)
        return false;
    std::ranges::copy(begun->second.pixels, pixels.begin());
    readings_.erase(begun);
    return true;
}

} // namespace engine
