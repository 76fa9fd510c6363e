/*
 * Keeps a picture in the graphics backend, known by a number, and moves pixels into and out of it.
 * Every part to be written or read passes CheckPart before the backend gets a bare pointer. The
 * backend's rows run from the bottom, so Update and Read turn the others round.
 */
#include "engine/gfx/Texture.h"

#include "engine/base/Numbers.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"

#include <cstring>

namespace engine {

DESCRIBE(Texture, Object)

namespace {

// The same rows in the other order.
void Flip(std::span<const std::uint8_t> pixels, int height, std::uint8_t* into) {
    std::size_t row = pixels.size() / height;
    for (int y = 0; y < height; ++y)
        std::memcpy(into + y * row, &pixels[(height - 1 - y) * row], row);
}

} // namespace

Texture::Texture(const TextureInfo& info, std::span<const std::uint8_t> pixels, Rows rows)
    : info_(info) {
    if (info.width < 1 || info.height < 1 || info.width > LargestSide || info.height > LargestSide)
        throw Error(Format("a texture can't be {0} x {1}", info.width, info.height));
    handle_ = Graphics::GetBackend().MakeTexture(info);
    // seenIn_ has no value until this sets it, and IsSeen would read garbage.
    NoteSeen();
    if (!pixels.empty())
        Update(0, 0, info.width, info.height, pixels, rows);
}

Texture::~Texture() { Graphics::GetBackend().DeleteTexture(handle_); }

static Ref<Texture> OnePixel(Ref<Texture>& texture, std::string name, std::uint8_t part) {
    // Made on the first call and kept in the caller's slot. TextureInfo{} is 1 x 1 in RGBA8, hence
    // four bytes.
    if (!texture) {
        const std::uint8_t pixel[] = {part, part, part, part};
        texture = Create<Texture>(TextureInfo{}, pixel);
        texture->SetName(std::move(name));
    }
    return texture;
}

Ref<Texture> Texture::White() {
    static PerWorld<Ref<Texture>> white;
    return OnePixel(*white, "white", 255);
}

Ref<Texture> Texture::Clear() {
    static PerWorld<Ref<Texture>> clear;
    return OnePixel(*clear, "clear", 0);
}

// Update and Read measure their buffers with this. RGBA8 and Depth fall under the default.
int TextureInfo::BytesPerPixel() const {
    switch (format) {
    case Format::R8: return 1;
    case Format::Half: return 8;
    case Format::Float: return 16;
    default: return 4;
    }
}

// Noted at picture 100, it counts as seen up to picture 110 and no longer at 111.
bool Texture::IsSeen() const { return Graphics::PictureCount() - seenIn_ <= 10; }
void Texture::NoteSeen() const { seenIn_ = Graphics::PictureCount(); }

// Numbers taken from Handle() before are void afterwards, and the old pixels aren't carried over.
// The size goes into info_ first because MakeTexture reads it there.
void Texture::Remake(int width, int height) {
    Graphics::GetBackend().DeleteTexture(handle_);
    info_.width = width;
    info_.height = height;
    handle_ = Graphics::GetBackend().MakeTexture(info_);
}

void Texture::SetFilter(TextureInfo::Filter filter) {
    info_.filter = filter;
    Graphics::SetChanged();
    Graphics::GetBackend().SetSampling(handle_, info_);
}

void Texture::SetWrap(TextureInfo::Wrap wrap) {
    info_.wrap = wrap;
    Graphics::SetChanged();
    Graphics::GetBackend().SetSampling(handle_, info_);
}

static void CheckPart(const Texture& texture, int x, int y, int width, int height) {
    // Subtracting x instead of adding it to the width keeps huge values from overflowing. With 64
    // pixels across and x = 60, a width of 4 fits and 5 throws.
    if (x < 0 || y < 0 || width < 1 || height < 1 || width > texture.Width() - x ||
        height > texture.Height() - y)
        throw Error(Format("the part {0}, {1}, {2} x {3} leads out of a texture of {4} x {5}", x, y,
                           width, height, texture.Width(), texture.Height()));
}

void Texture::Update(int x, int y, int width, int height, std::span<const std::uint8_t> pixels,
                     Rows rows) {
    CheckPart(*this, x, y, width, height);
    // The backend gets no length, so a wrong one must be caught here: 32 x 32 pixels in RGBA8 are
    // 4096 bytes.
    if (pixels.size() != std::size_t(width) * height * info_.BytesPerPixel())
        throw Error(Format("{0} bytes are no {1} x {2} pixels", pixels.size(), width, height));
    Graphics::SetChanged();
    auto write = [&](int bottom, int count, std::span<const std::uint8_t> part) {
        Graphics::GetBackend().WriteTexture(handle_, info_, x, bottom, width, count, part.data());
    };
    if (rows == Rows::FromBottom || height == 1)
        return write(y, height, pixels);
    // In pieces, since a large picture takes enough memory without its double.
    std::size_t row = pixels.size() / height;
    // A 1024 x 1024 picture in RGBA8 has rows of 4096 bytes, so it goes in 16 pieces of 64 rows.
    int most = std::min(height, int(std::max<std::size_t>(1, (1u << 18) / row)));
    std::vector<std::uint8_t> piece(most * row);
    for (int top = 0, count = 0; top < height; top += count) {
        count = std::min(most, height - top);
        Flip(pixels.subspan(top * row, count * row), count, piece.data());
        // The first piece holds the topmost rows and lands highest: with y = 0, height 1024 and
        // count 64 it starts at row 960.
        write(y + height - top - count, count, piece);
    }
}

std::vector<std::uint8_t> Texture::Read(Rows rows) const {
    return Read(0, 0, Width(), Height(), rows);
}

std::vector<std::uint8_t> Texture::Read(int x, int y, int width, int height, Rows rows) const {
    CheckPart(*this, x, y, width, height);
    std::vector<std::uint8_t> pixels(std::size_t(width) * height * info_.BytesPerPixel());
    Graphics::GetBackend().ReadTexture(handle_, info_, x, y, width, height, pixels.data());
    if (rows == Rows::FromBottom)
        return pixels;
    const std::size_t row = pixels.size() / height;
    for (int low = 0, high = height - 1; low < high; ++low, --high)
        std::swap_ranges(&pixels[low * row], &pixels[low * row] + row, &pixels[high * row]);
    return pixels;
}

} // namespace engine
