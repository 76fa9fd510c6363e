#include "engine/image/Image.h"

#include "engine/base/Worker.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// How much each pixel of a row or column counts for one pixel of the scaled one.
struct Share {
    int first;
    std::vector<float> weights;
};

std::vector<Share> Shares(int from, int to) {
    std::vector<Share> shares;
    float step = float(from) / float(to);
    float reach = std::max(step, 1.0f); // larger pictures are blended between two, smaller averaged
    for (int i = 0; i < to; ++i) {
        float centre = (float(i) + 0.5f) * step - 0.5f;
        int first = std::max(0, int(std::ceil(centre - reach)));
        int last = std::min(from - 1, int(std::floor(centre + reach)));
        Share share{first, {}};
        float sum = 0;
        for (int at = first; at <= last; ++at)
            sum += share.weights.emplace_back(1 - std::abs(float(at) - centre) / reach);
        for (float& weight : share.weights)
            weight /= sum;
        shares.push_back(std::move(share));
    }
    return shares;
}

} // namespace

Image::Image(int width, int height)
    : Image(width, height, std::vector<std::uint8_t>(std::size_t(width) * height * 4)) {}

Image::Image(int width, int height, std::vector<std::uint8_t> pixels)
    : width_(width), height_(height), pixels_(std::move(pixels)) {
    if (width < 0 || height < 0 || pixels_.size() != std::size_t(width) * height * 4)
        throw Error("the pixels don't fit the picture's size");
}

void Image::DecodeLater(std::string bytes, const Callback<Result<Image>>& done) {
    static Worker worker;
    worker.Run([bytes = std::move(bytes)] { return Decode(bytes); }, done);
}

Image Image::Scaled(int width, int height) const {
    Image result(width, height);
    if (IsEmpty())
        return result;
    // Colours count by their alpha, else what is hidden under transparent pixels shows at edges.
    std::vector<float> rows(std::size_t(width) * height_ * 4);
    auto across = Shares(width_, width);
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width; ++x) {
            float* sum = &rows[(std::size_t(y) * width + x) * 4];
            const std::uint8_t* pixel = At(across[x].first, y);
            for (float weight : across[x].weights) {
                float alpha = weight * float(pixel[3]);
                for (int i = 0; i < 3; ++i)
                    sum[i] += alpha * float(pixel[i]);
                sum[3] += alpha;
                pixel += 4;
            }
        }
    auto down = Shares(height_, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            float sum[4] = {};
            const float* row = &rows[(std::size_t(down[y].first) * width + x) * 4];
            for (float weight : down[y].weights) {
                for (int i = 0; i < 4; ++i)
                    sum[i] += weight * row[i];
                row += std::size_t(width) * 4;
            }
            std::uint8_t* pixel = result.At(x, y);
            for (int i = 0; i < 3; ++i)
                pixel[i] = sum[3] > 0 ? std::uint8_t(std::min(sum[i] / sum[3] + 0.5f, 255.0f)) : 0;
            pixel[3] = std::uint8_t(std::min(sum[3] + 0.5f, 255.0f));
        }
    return result;
}

} // namespace engine
