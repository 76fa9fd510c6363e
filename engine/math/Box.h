// Box: an upright box in space, from its lowest to its highest corner. A new one is empty and grows
// around what it is given.
#pragma once

#include "engine/math/Matrix4.h"

#include <limits>

namespace engine {

// Tracks the space that points or other boxes take up, and answers questions about it. Emptiness
// is stored as a lowest corner above the highest one, so the first point added replaces both
// without a special case.
struct Box {
    static constexpr float Far = std::numeric_limits<float>::max();
    Vector3 low{Far, Far, Far}, high{-Far, -Far, -Far};

    static constexpr Box Around(Vector3 centre, Vector3 size) {
        return {centre - size / 2, centre + size / 2};
    }
    // One axis is enough to ask, as adding a point sets all three together.
    constexpr bool IsEmpty() const { return low.x > high.x; }
    constexpr Vector3 Centre() const { return (low + high) / 2; }
    constexpr Vector3 Size() const { return IsEmpty() ? Vector3{} : high - low; }

    constexpr void Add(Vector3 p) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    }
    constexpr void Add(const Box& box) {
        // The corners of an empty box are the far ends of the number range; adding them would
        // stretch this box over everything.
        if (box.IsEmpty())
            return;
        Add(box.low);
        Add(box.high);
    }
    constexpr Box Grown(float by) const {
        return {low - Vector3{by, by, by}, high + Vector3{by, by, by}};
    }
    constexpr bool Contains(Vector3 p) const {
        return p.x >= low.x && p.y >= low.y && p.z >= low.z && p.x <= high.x && p.y <= high.y &&
               p.z <= high.z;
    }
    // Boxes that merely touch count as overlapping.
    constexpr bool Overlaps(const Box& box) const {
        return low.x <= box.high.x && box.low.x <= high.x && low.y <= box.high.y &&
               box.low.y <= high.y && low.z <= box.high.z && box.low.z <= high.z;
    }
    // The box around this one where the matrix puts it.
    Box Placed(const Matrix4& place) const {
        if (IsEmpty())
            return *this;
        const float* m = place.m;
        Vector3 centre = place.Point(Centre()), half = Size() / 2;
        // Absolute values add up how far each turned axis reaches, which saves placing all eight
        // corners. A box with half sizes of 1, turned by 45 degrees about z, reaches about 1.41
        // along x and y.
        Vector3 reach{std::abs(m[0]) * half.x + std::abs(m[4]) * half.y + std::abs(m[8]) * half.z,
                      std::abs(m[1]) * half.x + std::abs(m[5]) * half.y + std::abs(m[9]) * half.z,
                      std::abs(m[2]) * half.x + std::abs(m[6]) * half.y + std::abs(m[10]) * half.z};
        return {centre - reach, centre + reach};
    }
};

} // namespace engine
