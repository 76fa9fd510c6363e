// Rect: an upright rectangle, from its lower left corner; y grows upwards.
#pragma once

#include "engine/math/Vector.h"

namespace engine {

// Tells how rectangles and points lie to each other. Just the low corner and the size are stored,
// and the high corner is worked out on each call. With a negative width or height, Contains finds
// no point at all.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect FromCorners(Vector2 low, Vector2 high) {
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    constexpr Vector2 Low() const { return {x, y}; }
    constexpr Vector2 High() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    // Low edges count and high edges don't, so a point on the border of two neighbours belongs to
    // one of them.
    constexpr bool Contains(Vector2 p) const {
        return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height;
    }
    // Touching edges are no overlap, as all four comparisons are strict.
    constexpr bool Overlaps(const Rect& r) const {
        return r.x < x + width && x < r.x + r.width && r.y < y + height && y < r.y + r.height;
    }
    constexpr Rect Grown(float by) const {
        return {x - by, y - by, width + 2 * by, height + 2 * by};
    }
    constexpr Rect Moved(Vector2 by) const { return {x + by.x, y + by.y, width, height}; }
    // The part they share; empty (size 0) when there is none.
    constexpr Rect Common(const Rect& r) const {
        // {0, 0, 10, 10} and {6, 6, 10, 10} give low (6, 6) and high (10, 10), so {6, 6, 4, 4}.
        // Each axis is held at 0 by itself.
        Vector2 low{std::max(x, r.x), std::max(y, r.y)};
        Vector2 high{std::min(Right(), r.Right()), std::min(Top(), r.Top())};
        return {low.x, low.y, std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)};
    }
    constexpr bool operator==(const Rect& r) const {
        return Low() == r.Low() && Size() == r.Size();
    }
};

} // namespace engine
