// Texture: a picture that shaders read. Rows run from the bottom and uv (0, 0) is the lower left
// corner, as y grows upwards everywhere; picture files start at the top, so say Rows::FromTop.
//
//   auto picture = Create<Texture>(TextureInfo{.width = w, .height = h}, pixels, Rows::FromTop);
//   picture->Update(x, y, 32, 32, glyph); // a part of it
#pragma once

#include "engine/base/Create.h"
#include "engine/math/Vector.h"

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

enum class Rows { FromBottom, FromTop };

struct TextureInfo {
    // R8 holds coverage: it reads as white with that opacity. Half can be brighter than white (four
    // 16-bit floats), Float holds any numbers for shaders (32 bits, not filtered). Depth is that of
    // a RenderTexture; Smooth, it answers whether what a sampler2DShadow asks for lies in front.
    enum class Format { RGBA8, R8, Half, Float, Depth };
    enum class Filter { Smooth, Nearest };
    enum class Wrap { Clamp, Repeat, Mirror };
    // Premultiplied: the colours were already multiplied by the opacity, as in a RenderTexture.
    enum class Alpha { Straight, Premultiplied };

    int width = 1, height = 1;
    Format format = Format::RGBA8;
    Filter filter = Filter::Smooth;
    Wrap wrap = Wrap::Clamp;
    Alpha alpha = Alpha::Straight;
    bool mipMaps = false; // for pictures drawn much smaller than they are

    int BytesPerPixel() const;
};

class Texture : public Object {
    DESCRIBED(Texture)

    static constexpr int LargestSide = 8192;

    // Without pixels it is transparent. Throws on sizes outside 1 to LargestSide and on pixels
    // that don't fill it.
    explicit Texture(const TextureInfo& info = {}, std::span<const std::uint8_t> pixels = {},
                     Rows rows = Rows::FromBottom);
    ~Texture() override;

    // 1 x 1; the same ones for all.
    static Ref<Texture> White();
    static Ref<Texture> Clear();

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }

    const TextureInfo& Info() const { return info_; }
    int Width() const { return info_.width; }
    int Height() const { return info_.height; }
    Vector2 Size() const { return {float(info_.width), float(info_.height)}; }

    void SetFilter(TextureInfo::Filter filter);
    void SetWrap(TextureInfo::Wrap wrap);

    // Replaces the part whose lower left corner is (x, y). `rows` is the order within `pixels`.
    void Update(int x, int y, int width, int height, std::span<const std::uint8_t> pixels,
                Rows rows = Rows::FromBottom);

    // The pixels as they are now. Waits for the drawing to finish, so not for every frame.
    std::vector<std::uint8_t> Read(Rows rows = Rows::FromBottom) const;
    std::vector<std::uint8_t> Read(int x, int y, int width, int height,
                                   Rows rows = Rows::FromBottom) const;

    // Whether it was part of the last few pictures; a new one counts as seen.
    bool IsSeen() const;
    void NoteSeen() const;

    unsigned Handle() const { return handle_; } // the backend's number for it

protected:
    void Remake(int width, int height);

private:
    std::string name_;
    TextureInfo info_;
    unsigned handle_ = 0;
    mutable long seenIn_; // picture
};

} // namespace engine
