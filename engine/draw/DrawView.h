// DrawView: from where and how a picture is seen, by a camera or by a light that casts shadows.
// Part of the drawing.
#pragma once

#include "engine/math/Box.h"

#include <optional>

namespace engine {

struct DrawView {
    Matrix4 toView; // from the world
    Vector3 eye, forward, right, up;
    Vector4 planes[6];              // point inwards
    std::optional<Vector3> watched; // see Camera
    float finest = 1.0f / 1080;     // what part of its height can just be seen
    float enlarged = 1;             // half its height, for what is 1 high at distance 1

    DrawView() = default;
    DrawView(const Matrix4& toView, Vector3 eye, Quaternion turn);

    // The smallest size in the world that can be seen anywhere in a box; 0 where that reaches the eye.
    float SmallestSeen(Vector3 centre, Vector3 half) const {
        const float* m = toView.m;
        const float nearest = m[3] * centre.x + m[7] * centre.y + m[11] * centre.z + m[15] -
                              std::abs(m[3]) * half.x - std::abs(m[7]) * half.y -
                              std::abs(m[11]) * half.z;
        return std::max(2 * finest * nearest / enlarged, 0.0f);
    }

    bool Sees(Vector3 centre, Vector3 half) const { return SeesOnTheWay(centre, half, {}); }
    // Whether it sees the box anywhere on its way, when that moves so far.
    bool SeesOnTheWay(Vector3 centre, Vector3 half, Vector3 move) const {
        for (const Vector4& p : planes)
            if (p.x * centre.x + p.y * centre.y + p.z * centre.z + p.w + std::abs(p.x) * half.x +
                    std::abs(p.y) * half.y + std::abs(p.z) * half.z +
                    std::max(p.x * move.x + p.y * move.y + p.z * move.z, 0.0f) <
                0)
                return false;
        return true;
    }
};

} // namespace engine
