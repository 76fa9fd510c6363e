// PaintWriter: turns the shapes of a Paint into vertices as content/shaders/paint.glsl takes them:
// placed, faded and cut to the clip's bounds.
#pragma once

#include "engine/gfx/MeshBuffer.h"
#include "engine/gfx/Paint.h"

#include <span>
#include <vector>

namespace engine {

struct PaintVertex {
    Vector3 place;
    Vector2 uv;
    Vector2 spot; // from the middle of the shape
    std::uint32_t colour = 0;
    Vector2 half; // size of the shape
    Radii radii;
    float line = 0, soft = 0;
    std::uint8_t slot = 0; // 0 none, else 1 + the number of the draw call's texture
    std::uint8_t kind = 0;
    std::uint8_t clip = 0; // 0 none, else 1 + the number of the draw call's clip
    std::uint8_t premultiplied = 0;

    static std::vector<VertexField> Fields();
};

struct PaintWriter {
    float unitsPerPixel = 1;
    std::vector<PaintVertex> vertices; // four a quad

    // Appends what can be seen of the quads from `first` to before `end`. `slots` has one for each
    // of the paint's textures.
    void Write(const Paint& paint, std::span<const std::uint8_t> slots, std::uint8_t clip,
               std::size_t first = 0, std::size_t end = std::size_t(-1));

private:
    struct Point {
        Vector3 place;
        Vector2 uv, spot;
        Colour colour;
    };
    void Write(const Paint& paint, const PaintQuad& quad, float pixel, PaintVertex vertex);
    void Emit(const Point& point, const PaintVertex& common);
    void EmitInside(const Rect& bounds, std::span<const Point, 4> corners,
                    const PaintVertex& common);
};

} // namespace engine
