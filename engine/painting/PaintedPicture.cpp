/*
 * Mix paints straight into the picture and, at a step's first touch of a tile, saves that tile's
 * pixels in step_. Drop puts the saved pixels back, while Keep hands them on to undo_. Undo and
 * Redo swap saved and shown pixels, so one step serves in both directions. open_ points into
 * step_, so whatever empties step_ has to reset it too.
 */
#include "engine/painting/PaintedPicture.h"

#include <algorithm>
#include <cmath>

namespace engine {

constexpr int Channels = 4;

// Tiles in the last column and row end at the picture's edge: with a width of 100, tile 1 starts
// at 64 and is 36 wide.
PaintedPicture::Area PaintedPicture::AreaOf(int tile) const {
    const int left = tile % Across() * TileSide, upper = tile / Across() * TileSide;
    return {left, upper, std::min(TileSide, picture_.Width() - left),
            std::min(TileSide, picture_.Height() - upper)};
}

std::vector<std::uint8_t> PaintedPicture::Copy(const Area& area) const {
    std::vector<std::uint8_t> pixels;
    pixels.reserve(std::size_t(area.width) * area.height * Channels);
    for (int y = area.upper; y < area.upper + area.height; ++y) {
        const std::uint8_t* row = picture_.At(area.left, y);
        pixels.insert(pixels.end(), row, row + area.width * Channels);
    }
    return pixels;
}

void PaintedPicture::Put(const Area& area, const std::vector<std::uint8_t>& pixels) {
    const std::size_t row = std::size_t(area.width) * Channels;
    for (int y = 0; y < area.height; ++y)
        std::copy_n(&pixels[y * row], row, picture_.At(area.left, area.upper + y));
}

std::vector<int> PaintedPicture::TakeChanged() {
    // Makes the next Mix look its tile up again and note it in changed_, even if it is the one
    // painted on last.
    open_ = nullptr;
    std::vector<int> tiles(changed_.begin(), changed_.end());
    changed_.clear();
    return tiles;
}

// -- The step under way --------------------------------------------------------------------------------

PaintedPicture::Paint PaintedPicture::PaintOf(float r, float g, float b) {
    auto part = [](float value) {
        return std::uint8_t(std::lround(std::clamp(value, 0.f, 1.f) * 255));
    };
    return {part(r), part(g), part(b)};
}

void PaintedPicture::Mix(int number, int pixel, const Paint& colour, int cover) {
    if (cover <= 0)
        return;
    if (!open_ || openNumber_ != number) {
        openNumber_ = number;
        openArea_ = AreaOf(number);
        open_ = &step_[number];
        if (open_->pixels.empty()) {
            open_->pixels = Copy(openArea_);
            open_->cover.resize(open_->pixels.size() / Channels);
        }
        changed_.insert(number);
    }
    Tile& tile = *open_;
    const Area& area = openArea_;
    if (cover <= tile.cover[pixel])
        return;
    tile.cover[pixel] = std::uint8_t(cover);
    const std::uint8_t* before = &tile.pixels[std::size_t(pixel) * Channels];
    std::uint8_t* shown =
        picture_.At(area.left + pixel % area.width, area.upper + pixel / area.width);
    // Mixes from the pixel before the step, so more cover replaces the step's paint instead of
    // adding to it: 100 under 200 at cover 128 gives 38427 / 255 = 150, and a later 255 gives 200.
    // Alpha stays as it was.
    for (int i = 0; i < 3; ++i)
        shown[i] = std::uint8_t((before[i] * (255 - cover) + colour[i] * cover + 127) / 255);
}

void PaintedPicture::Drop() {
    open_ = nullptr;
    for (const auto& [number, tile] : std::exchange(step_, {})) {
        Put(AreaOf(number), tile.pixels);
        changed_.insert(number);
    }
}

void PaintedPicture::Keep() {
    open_ = nullptr;
    if (step_.empty())
        return;
    for (auto& [number, tile] : step_)
        tile.cover = {};
    undo_.push_back(std::exchange(step_, {}));
    // These hold pixels of a picture that the new step has painted over, so they no longer fit.
    redo_.clear();
    ++done_;
    constexpr std::size_t Most = 10;
    // done_ still counts what falls out here: after 11 steps, 10 of them undone, it is 1.
    if (undo_.size() > Most)
        undo_.pop_front();
}

// -- Steps back ----------------------------------------------------------------------------------------

void PaintedPicture::Swap(Step& step) {
    for (auto& [number, tile] : step) {
        const Area area = AreaOf(number);
        auto now = Copy(area);
        Put(area, tile.pixels);
        tile.pixels = std::move(now);
        changed_.insert(number);
    }
}

void PaintedPicture::Undo() {
    // Otherwise Swap would save the unfinished paint with the step, and Redo would bring it back.
    Drop();
    if (undo_.empty())
        return;
    Swap(undo_.back());
    redo_.push_back(std::move(undo_.back()));
    undo_.pop_back();
    --done_;
}

void PaintedPicture::Redo() {
    Drop();
    if (redo_.empty())
        return;
    Swap(redo_.back());
    undo_.push_back(std::move(redo_.back()));
    redo_.pop_back();
    ++done_;
}

} // namespace engine
