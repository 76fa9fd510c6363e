// DrawingSheet: a white sheet that is painted on, stroke by stroke, each of which can be taken back. Places are
// pixels from its upper left corner.
//
//   sheet.Begin({.colour = red, .halfWidth = 8}, {100, 100});
//   sheet.Continue({130, 120});
//   sheet.End();
#pragma once

#include "engine/image/Image.h"

#include <deque>

class DrawingSheet {
public:
    struct Pen {
        Colour colour = Colour{1, 0, 0, 1};
        float halfWidth = 3;
    };
    struct Area { // up to, but without `right` and `lower`
        int left = 0, upper = 0, right = 0, lower = 0;
        bool IsEmpty() const { return left >= right || upper >= lower; }
        void Add(const Area& other);
    };

    DrawingSheet(int width, int height);
    explicit DrawingSheet(engine::Image picture); // to draw on it

    const engine::Image& Picture() const { return picture_; }
    bool IsBlank() const { return isBlank_; } // nothing is on it, or nothing more than at first
    Area TakeChanged();                       // since the last call

    void Begin(const Pen& pen, Vector2 at);
    void Continue(Vector2 to);
    void End();

    void Wipe(); // white again
    bool CanUndo() const { return !undo_.empty(); }
    bool CanRedo() const { return !redo_.empty(); }
    void Undo();
    void Redo();

private:
    static constexpr int TileSide = 64;
    struct Tile {
        std::vector<std::uint8_t> pixels; // as they were before
        std::vector<std::uint8_t> cover;  // how much of each the stroke covers, while it lasts
    };
    struct Step {
        std::map<int, Tile> tiles;
        bool wasBlank = true;
    };

    int Across() const { return (picture_.Width() + TileSide - 1) / TileSide; }
    Area AreaOf(int tile) const;
    std::vector<std::uint8_t> Copy(const Area& area) const;
    Tile& Touched(int tile);
    void Line(Vector2 from, Vector2 to);
    void Cover(Tile& tile, const Area& whole, const Area& part, Vector2 from, Vector2 to);
    void Curve(Vector2 from, Vector2 over, Vector2 to);
    void Keep(Step step);
    void Swap(Step& step);

    engine::Image picture_;
    bool isBlank_ = true;
    Area changed_;

    bool isPainting_ = false;
    Step stroke_;
    Pen pen_;
    Vector2 last_, drawn_; // where the finger is, and how far the line is drawn
    std::deque<Step> undo_;
    std::vector<Step> redo_;
};
