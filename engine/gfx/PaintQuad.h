// PaintQuad: a part of a shape as its Paint keeps it: four corners in the element's units, and what
// the shader needs to know of the whole shape.
#pragma once

#include "engine/gfx/PaintShape.h"

#include <array>
#include <cstdint>

namespace engine {

struct PaintQuad {
    enum class Kind : std::uint8_t { Shape, Distances, Backdrop };

    struct Corner {
        Vector2 place;
        Vector2 uv;
        Colour colour;
    };
    // Lower left, lower right, upper left, upper right. Triangles have the last one twice.
    std::array<Corner, 4> corners;

    Rect area; // of the whole shape
    Radii radii;
    float line = 0, blur = 0;
    float range = 0, grow = 0; // Distances
    int texture = -1;          // its place in Paint::textures_
    Kind kind = Kind::Shape;
    bool smooth = true;

    // The part of a shape between these corners, with the picture and colours it has there.
    void SetPart(const PaintShape& shape, const Rect& part, const Rect& uv);
};

} // namespace engine
