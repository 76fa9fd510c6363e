// PaintedPicture: a picture that is painted on in steps, each of which can be taken back. A step keeps only those
// parts of the picture that it changed.
//
//   picture.Mix(tile, pixel, {255, 0, 0}, 128); // half red, over what was there before the step
//   picture.Keep();                             // or Drop(), as if nothing had been painted
#pragma once

#include "engine/image/Image.h"

#include <array>
#include <deque>
#include <map>
#include <set>

namespace engine {

class PaintedPicture {
public:
    // Tiles are numbered row by row from the upper left one, and so are the pixels of each.
    static constexpr int TileSide = 64;
    struct Area {
        int left = 0, upper = 0, width = 0, height = 0;
    };

    explicit PaintedPicture(Image picture) : picture_(std::move(picture)) {}

    const Image& Picture() const { return picture_; }
    int Across() const { return (picture_.Width() + TileSide - 1) / TileSide; }
    int TileCount() const { return Across() * ((picture_.Height() + TileSide - 1) / TileSide); }
    Area AreaOf(int tile) const;
    std::vector<std::uint8_t> Copy(const Area& area) const;
    std::vector<int> TakeChanged(); // tiles, since the last call

    // -- The step under way ------------------------------------------------------------------------
    // `cover` is from 0 to 255. Where the step had covered more already, nothing changes: a line that crosses itself
    // is no darker there.
    using Paint = std::array<std::uint8_t, 3>;
    static Paint PaintOf(float r, float g, float b); // each from 0 to 1
    void Mix(int tile, int pixel, const Paint& colour, int cover);
    bool IsTouched() const { return !step_.empty(); }
    void Keep();
    void Drop();

    // -- Steps back --------------------------------------------------------------------------------
    bool IsChanged() const { return done_ != 0; } // by steps that weren't taken back
    int StepCount() const { return done_; }
    bool CanUndo() const { return !undo_.empty(); }
    bool CanRedo() const { return !redo_.empty(); }
    void Undo();
    void Redo();

private:
    struct Tile {
        std::vector<std::uint8_t> pixels; // as they were before
        std::vector<std::uint8_t> cover;  // of each, while the step lasts
    };
    using Step = std::map<int, Tile>;
    void Put(const Area& area, const std::vector<std::uint8_t>& pixels);
    void Swap(Step& step);

    Image picture_;
    std::set<int> changed_;
    Step step_;
    Tile* open_ = nullptr; // that was painted on last; pixels mostly come tile by tile
    int openNumber_ = 0;
    Area openArea_;
    std::deque<Step> undo_;
    std::vector<Step> redo_;
    int done_ = 0; // steps that count, also those that are too old to be taken back
};

} // namespace engine
