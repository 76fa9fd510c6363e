// MeshPainting: paints into the picture of a mesh, at the places where somebody sees it: strokes, and pictures that
// move until they are stuck on.
//
//   MeshPainting painting(*mesh, shirt);
//   painting.Surface().SetPlaces(points);          // as it stands
//   painting.Show(sticker, {.centre = {0, 1.2f}}); // again and again while a finger moves it
//   painting.Keep();                               // a step to undo
#pragma once

#include "engine/math/Colour.h"
#include "engine/painting/SeenMesh.h"
#include "engine/painting/Stamp.h"

namespace engine {

class MeshPainting {
public:
    MeshPainting(const Mesh& mesh, Image picture)
        : picture_(std::move(picture)), surface_(mesh, picture_) {}

    SeenMesh& Surface() { return surface_; }
    const PaintedPicture& Picture() const { return picture_; }
    std::vector<int> TakeChanged() { return picture_.TakeChanged(); }

    struct Place {
        Vector2 centre;
        float size = 0.1f; // of the longer side
        float angle = 0;   // degrees, to the left
    };
    void Show(const Stamp& stamp, const Place& place); // in place of the one before
    void Restore(const Image& painted); // as one step; of another size it is left alone

    struct Pen {
        Colour colour;
        float halfWidth = 0.005f;
    };
    // One line, however far apart the places are that the finger had.
    void Begin(const Pen& pen, Vector2 at);
    void Continue(Vector2 to);
    void End(); // a step, if it met the mesh

    bool IsPending() const { return picture_.IsTouched(); } // something shows that isn't a step yet
    void Keep();
    void Drop();
    void Undo();
    void Redo();

private:
    void Line(Vector2 from, Vector2 to);

    PaintedPicture picture_;
    SeenMesh surface_;
    bool isPainting_ = false;
    Pen pen_;
    Vector2 last_, drawn_; // where the finger is, and how far the line is drawn
};

} // namespace engine
