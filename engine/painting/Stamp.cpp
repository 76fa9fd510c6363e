/*
 * Keeps a picture in ever smaller sizes and reads a colour from the one that fits how small it is
 * shown. Reading a large picture at a few distant points would skip most of its pixels and
 * flicker.
 */
#include "engine/painting/Stamp.h"

#include <algorithm>
#include <cmath>

namespace engine {

Stamp::Stamp(Image picture) {
    constexpr int Largest = 1024; // no garment shows more
    if (picture.IsEmpty())
        return;
    // The shape is kept: 4096 by 1024 becomes 1024 by 256. A very thin picture would round down to
    // 0 without the lower limit of 1.
    if (const int side = std::max(picture.Width(), picture.Height()); side > Largest)
        picture = picture.Scaled(std::max(1, picture.Width() * Largest / side),
                                 std::max(1, picture.Height() * Largest / side));
    levels_.push_back(std::move(picture));
    while (std::min(levels_.back().Width(), levels_.back().Height()) > 8) {
        const Image& last = levels_.back();
        levels_.push_back(last.Scaled(last.Width() / 2, last.Height() / 2));
    }
}

float Stamp::Aspect() const {
    return IsEmpty() ? 1 : float(levels_[0].Width()) / float(levels_[0].Height());
}

std::array<float, 4> Stamp::At(Vector2 place, float pixels) const {
    std::array<float, 4> sum{};
    if (IsEmpty() || place.x < 0 || place.y < 0 || place.x > 1 || place.y > 1)
        return sum;
    // Each level halves the sides, so 4 pixels to one make level 2. Anything below 1 reads level
    // 0.
    const int level =
        std::clamp(int(std::lround(std::log2(std::max(pixels, 1.f)))), 0, int(levels_.size()) - 1);
    const Image& image = levels_[level];
    // A pixel's colour belongs to its middle, hence the half.
    const float x = place.x * float(image.Width()) - 0.5f,
                y = (1 - place.y) * float(image.Height()) - 0.5f;
    const int left = int(std::floor(x)), upper = int(std::floor(y));
    // What lets everything through has no colour that counts.
    for (int i = 0; i < 4; ++i) {
        const int column = left + i % 2, row = upper + i / 2;
        const float share = (i % 2 ? x - float(left) : 1 - x + float(left)) *
                            (i / 2 ? y - float(upper) : 1 - y + float(upper));
        const std::uint8_t* pixel = image.At(std::clamp(column, 0, image.Width() - 1),
                                             std::clamp(row, 0, image.Height() - 1));
        const float cover = share * float(pixel[3]) / 255;
        for (int k = 0; k < 3; ++k)
            sum[k] += cover * float(pixel[k]) / 255;
        sum[3] += cover;
    }
    // Colours were added up weighted by cover, and this takes the weight out again. Where nothing
    // covers, they stay 0.
    for (int k = 0; k < 3 && sum[3] > 0; ++k)
        sum[k] /= sum[3];
    return sum;
}

} // namespace engine
