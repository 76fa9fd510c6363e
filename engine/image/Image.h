// Image: the pixels of a picture, as files and servers give it and as textures take it.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Errors.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Image {
public:
    Image() = default;
    Image(int width, int height); // transparent black
    Image(int width, int height, std::vector<std::uint8_t> pixels);

    // PNG, JPEG or WebP, from anybody: small files may hold endless pixels. Photos of more than
    // LargestSize come half as wide and high, or less; others of more are refused.
    static constexpr long long LargestSize = 8ll << 20; // pixels
    static Result<Image> Decode(std::string_view bytes);
    // The same beside the running frames; `done` is called in a later one.
    static void DecodeLater(std::string bytes, const Callback<Result<Image>>& done);
    // A photo that somebody has chosen, for instance: read, decoded and made smaller, until no side is longer.
    static constexpr int ForScreens = 2048, AsItIs = 1 << 30;
    static void ReadLater(std::string path, int longest, const Callback<Result<Image>>& done);

    // Fast: a fifth of the work, but photos take half as much again.
    enum class Packed { Small, Fast };
    Result<std::string> ToPng(Packed packed = Packed::Small) const;
    Result<std::string> ToJpeg(int quality = 75) const; // 1 to 100; without transparency

    int Width() const { return width_; }
    int Height() const { return height_; }
    bool IsEmpty() const { return pixels_.empty(); }

    // Red, green, blue and alpha, a byte each, row by row from the top.
    const std::vector<std::uint8_t>& Pixels() const { return pixels_; }
    std::uint8_t* At(int x, int y) { return &pixels_[(std::size_t(y) * width_ + x) * 4]; }
    const std::uint8_t* At(int x, int y) const {
        return &pixels_[(std::size_t(y) * width_ + x) * 4];
    }

    Image Scaled(int width, int height) const; // smooth, also to much smaller sizes

private:
    int width_ = 0;
    int height_ = 0;
    std::vector<std::uint8_t> pixels_;
};

} // namespace engine
