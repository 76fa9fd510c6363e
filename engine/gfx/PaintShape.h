// PaintShape: one flat shape of a UI element: a plain, rounded or outlined area with a colour or a
// gradient, a soft shadow, a picture, a glyph. Edges are smooth at every size and angle.
//
// Lengths are in the element's own units, y up.
//   card     {.area = r, .colour = white, .radii = 48}
//   shadow   Paint::AddShadow, or for a glow {.area = r, .colour = light, .radii = 48, .blur = 24}
//   button   {.area = r, .colour = top, .bottom = lower, .radii = r.height / 2}
//   outline  {.area = r, .colour = lagoon, .radii = 48, .line = 6}
//   head     {.area = r, .texture = picture, .radii = r.height / 2}
//   glyph    {.area = r, .colour = ink, .texture = atlas, .uv = part, .edges = Edges::Hard}
#pragma once

#include "engine/gfx/Texture.h"
#include "engine/math/Colour.h"
#include "engine/math/Rect.h"

#include <algorithm>
#include <optional>

namespace engine {

// Corner radii; one number sets all four. Those that don't fit are shrunk together.
struct Radii {
    float topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;

    constexpr Radii() = default;
    constexpr Radii(float all) : Radii(all, all, all, all) {}
    constexpr Radii(float topLeft, float topRight, float bottomRight, float bottomLeft)
        : topLeft(topLeft), topRight(topRight), bottomRight(bottomRight), bottomLeft(bottomLeft) {}
    constexpr bool AreZero() const {
        return topLeft <= 0 && topRight <= 0 && bottomRight <= 0 && bottomLeft <= 0;
    }
    Radii FittedTo(Vector2 size) const {
        auto fit = [](float length, float a, float b) { return length / std::max(a + b, 1e-6f); };
        float most =
            std::min({1.0f, fit(size.x, topLeft, topRight), fit(size.x, bottomLeft, bottomRight),
                      fit(size.y, topLeft, bottomLeft), fit(size.y, topRight, bottomRight)});
        return {topLeft * most, topRight * most, bottomRight * most, bottomLeft * most};
    }
};

// Widths along the four sides.
struct Borders {
    float left = 0, bottom = 0, right = 0, top = 0;
};

struct PaintShape {
    // Hard: the area's edge isn't smoothed, for glyphs and parts that must join without a seam.
    enum class Edges { Smooth, Hard };

    Rect area{};
    Colour colour = Colour::White;  // multiplies the picture, if there is one
    std::optional<Colour> bottom{}; // a gradient straight down, from `colour` to this
    Radii radii{};
    float line = 0; // above 0: only an outline of this width, inside the area
    float blur = 0; // above 0: a shadow this soft; half of it falls outside
    Ref<Texture> texture{};
    Rect uv{0, 0, 1, 1}; // the part of the texture that fills the area
    Edges edges = Edges::Smooth;

    // Above 0: the texture holds distances instead of coverage: 0.5 on the glyph's edge, and from 0
    // to 1 over this many of the area's units. `line` and `blur` then work on the glyph's edge, and
    // `grow` makes it bolder.
    float distanceRange = 0;
    float grow = 0;
};

} // namespace engine
