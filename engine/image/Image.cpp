/*
 * Holds pixels of four bytes each, scales them, and hands slow reading and decoding to a worker.
 * DecodeLater and ReadLater share one Worker; the latter also scales down what is too large.
 * Scaled works in two passes, first across and then down, both weighted by lists from Shares.
 * Between the passes colours are floats multiplied by their alpha, and only the last step divides
 * it out again.
 */
#include "engine/image/Image.h"

#include "engine/base/Worker.h"
#include "engine/files/Files.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// How much each pixel of a row or column counts for one pixel of the scaled one.
struct Share {
    int first;
    std::vector<float> weights;
};

// Weights fall off evenly from the centre and are divided by their sum, so brightness stays the
// same at the borders too, where some neighbours are missing. From 4 pixels to 2, step and reach
// are 2; the first centre is 0.5, pixels 0 to 2 weigh 0.75, 0.75 and 0.25, and after division by
// 1.75 about 0.43, 0.43 and 0.14.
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
    // At() and the encoders reckon with width and height alone, so the vector has to match them
    // exactly.
    if (width < 0 || height < 0 || pixels_.size() != std::size_t(width) * height * 4)
        throw Error("the pixels don't fit the picture's size");
}

static Worker& Aside() {
    static Worker worker(Worker::Rest::IsDropped);
    return worker;
}

void Image::DecodeLater(std::string bytes, const Callback<Result<Image>>& done) {
    // The job owns the bytes, since Decode only gets a view of them.
    Aside().Run([bytes = std::move(bytes)] { return Decode(bytes); }, done);
}

static Result<Image> Read(const std::string& path, int longest) {
    auto bytes = Files::Read(path);
    auto image = bytes ? Image::Decode(*bytes) : Failure(bytes.error());
    const int side = image ? std::max(image->Width(), image->Height()) : 0;
    // A failed read or decode has side 0 and leaves here too, so below there is a picture.
    if (side <= longest)
        return image;
    auto smaller = [=](int pixels) {
        // For a longest side of 2048, a picture of 8192 x 1 would get a height of 0; it keeps 1.
        return std::max(1, int(std::lround(double(pixels) * longest / side)));
    };
    return image->Scaled(smaller(image->Width()), smaller(image->Height()));
}

void Image::ReadLater(std::string path, int longest, const Callback<Result<Image>>& done) {
    Aside().Run([=, path = std::move(path)] { return Read(path, longest); }, done);
}

// Colours count by their alpha, else what is hidden under transparent pixels shows at edges.
static void ScaleRow(const std::uint8_t* row, const std::vector<Share>& across, float* result) {
    for (const Share& share : across) {
        const std::uint8_t* pixel = row + std::size_t(share.first) * 4;
        float sum[4] = {};
        for (float weight : share.weights) {
            float alpha = weight * float(pixel[3]);
            for (int i = 0; i < 3; ++i)
                sum[i] += alpha * float(pixel[i]);
            sum[3] += alpha;
            pixel += 4;
        }
        result = std::copy_n(sum, 4, result);
    }
}

Image Image::Scaled(int width, int height) const {
    Image result(width, height);
    if (IsEmpty())
        return result;
    const auto across = Shares(width_, width), down = Shares(height_, height);
    std::size_t most = 0;
    for (const Share& share : down)
        most = std::max(most, share.weights.size());
    // The last few rows in their new width: those of a whole photo would take a lot of memory.
    std::vector<std::vector<float>> rows(most, std::vector<float>(std::size_t(width) * 4));
    std::vector<float> sums(std::size_t(width) * 4);
    int next = 0;
    for (int y = 0; y < height; ++y) {
        const int first = down[y].first, end = first + int(down[y].weights.size());
        // The rows form a ring: row n lies in slot n % most. No result row needs more than `most`
        // neighbouring ones, so none still in use is overwritten. `next` only grows: a row is
        // scaled across once at most, and unneeded ones are skipped.
        for (next = std::max(next, first); next < end; ++next)
            ScaleRow(At(0, next), across, rows[std::size_t(next) % most].data());
        std::ranges::fill(sums, 0.f);
        for (int from = first; from < end; ++from) {
            const float weight = down[y].weights[std::size_t(from - first)];
            const std::vector<float>& row = rows[std::size_t(from) % most];
            for (std::size_t i = 0; i < sums.size(); ++i)
                sums[i] += weight * row[i];
        }
        const float* sum = sums.data();
        for (int x = 0; x < width; ++x, sum += 4) {
            std::uint8_t* pixel = result.At(x, y);
            // An opaque red pixel blended half and half with a transparent one has an alpha sum of
            // 127.5 and a red sum of 127.5 * 255: red stays 255 and alpha rounds to 128.
            for (int i = 0; i < 3; ++i)
                pixel[i] = sum[3] > 0 ? std::uint8_t(std::min(sum[i] / sum[3] + 0.5f, 255.0f)) : 0;
            pixel[3] = std::uint8_t(std::min(sum[3] + 0.5f, 255.0f));
        }
    }
    return result;
}

} // namespace engine
