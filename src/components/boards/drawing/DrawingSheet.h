// DrawingSheet: a white sheet that is painted on, stroke by stroke, each of which can be taken back. Places are
// pixels from its upper left corner.
//
//   sheet.Begin({.colour = red, .halfWidth = 8}, {100, 100});
//   sheet.Continue({130, 120});
//   sheet.End();
#pragma once

#include "engine/painting/PaintedPicture.h"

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

    const engine::Image& Picture() const { return picture_.Picture(); }
    // Nothing is on it, or nothing more than at first.
    bool IsBlank() const { return blank_.contains(picture_.StepCount()); }
    Area TakeChanged(); // since the last call

    void Begin(const Pen& pen, Vector2 at);
    void Continue(Vector2 to);
    void End();

    void Wipe(); // white again
    bool CanUndo() const { return picture_.CanUndo(); }
    bool CanRedo() const { return picture_.CanRedo(); }
    void Undo();
    void Redo();

private:
    void Line(Vector2 from, Vector2 to);
    void Curve(Vector2 from, Vector2 over, Vector2 to);
    void Cover(int tile, const Area& area, Vector2 from, Vector2 to);
    void Keep();
    void ShowTiles(); // shows the tiles that the step has changed

    engine::PaintedPicture picture_;
    std::set<int> blank_{0}; // after how many steps it is
    Area changed_;

    bool isPainting_ = false;
    Pen pen_;
    Vector2 last_, drawn_; // where the finger is, and how far the line is drawn
};
