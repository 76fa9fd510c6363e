// Paint: what one UI element looks like, as a few shapes. The element fills it when its look
// changes (size, colour, text) and else leaves it alone: moving, turning, fading and clipping need
// no refill, and unchanged elements cost nothing in a frame.
//
//   paint.Clear();
//   paint.AddShadow(rect, 48, 6, 24, shadow);
//   paint.Add({.area = rect, .colour = white, .radii = 48});
//   paint.SetPlace(node.ToWorld());
//
// A Paint shows once its PaintList has it in its order. Later shapes lie on top.
#pragma once

#include "engine/gfx/PaintClip.h"

#include <span>
#include <vector>

namespace engine {

class PaintList;
struct PaintQuad;

// How much of a picture shows, for progress and cool-downs.
struct PaintFill {
    enum class Kind { Horizontal, Vertical, Quarter, Half, Round };
    Kind kind = Kind::Horizontal;
    float amount = 1; // 0 to 1
    // Where it starts. Horizontal: 0 left, 1 right. Vertical: 0 bottom, 1 top. Quarter: the corner
    // in its middle, 0 bottom left, 1 top left, 2 top right, 3 bottom right. Half: the side in its
    // middle, 0 bottom, 1 left, 2 top, 3 right. Round: the side it starts at, 0 bottom, 1 right,
    // 2 top, 3 left.
    int origin = 0;
    bool clockwise = true;
};

struct PaintPoint {
    Vector2 place;
    Vector2 uv;
    Colour colour = Colour::White;
};

class Paint {
public:
    Paint();
    ~Paint();
    Paint(const Paint&) = delete;
    Paint& operator=(const Paint&) = delete;

    void Clear();

    void Add(const PaintShape& shape);

    // The shadow that something of this shape casts, `down` below it. Only what shows around the
    // shape is drawn, so draw the shape itself on top.
    void AddShadow(const Rect& area, const Radii& radii, float down, float blur, Colour colour);

    // Nine-sliced: corners keep their size, sides stretch one way, the middle both. `borders` are
    // widths in the element's units, `uvBorders` the same lines in parts of `shape.uv`'s texture.
    void AddSliced(const PaintShape& shape, const Borders& borders, const Borders& uvBorders,
                   bool middle = true);
    // Repeats the picture from the lower left corner, each `tile` large.
    void AddTiled(const PaintShape& shape, Vector2 tile);
    void AddFilled(const PaintShape& shape, const PaintFill& fill);
    // Three points a triangle, for charts, waves and lines. Edges aren't smoothed.
    void AddTriangles(std::span<const PaintPoint> points, const Ref<Texture>& texture = {});
    // What lies behind the element, blurred: under dialogs and sheets, with `dim` on top. Costs a
    // pass over the screen.
    void AddBackdrop(const Rect& area, float blur, const Radii& radii = {});

    // From the element's units to the list's space (the canvas or the world).
    void SetPlace(const Matrix4& place);
    const Matrix4& Place() const { return place_; }
    void SetAlpha(float alpha); // multiplies every shape's
    float Alpha() const { return alpha_; }
    void SetClip(const PaintClipRef& clip); // none: shows everywhere
    const PaintClipRef& Clip() const { return clip_; }

private:
    friend class PaintList;
    friend struct PaintWriter;

    PaintQuad Begin(const PaintShape& shape);
    int Use(const Ref<Texture>& texture);
    void ForgetUnusedTextures();
    float BackdropBlur() const { return alpha_ > 0 ? backdropBlur_ : 0; } // 0: needs no pass
    void Changed();
    void ChangedStructure(); // the draw calls can't stay as they are

    std::vector<PaintQuad> quads_;
    std::vector<Ref<Texture>> textures_; // that the quads name by their place in here
    float backdropBlur_ = 0;
    bool distances_ = false; // some shapes need them
    Matrix4 place_;
    PaintClipRef clip_;
    float alpha_ = 1;

    // Its place in the list.
    PaintList* list_ = nullptr;
    int index_ = 0;
    int first_ = 0, room_ = 0; // in quads
    int batch_ = 0;
    bool changed_ = false;
};

} // namespace engine
