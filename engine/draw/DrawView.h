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

    DrawView() = default;
    DrawView(const Matrix4& toView, Vector3 eye, Quaternion turn);

    bool Sees(Vector3 centre, Vector3 half) const {
        for (const Vector4& p : planes)
            if (p.x * centre.x + p.y * centre.y + p.z * centre.z + p.w + std::abs(p.x) * half.x +
                    std::abs(p.y) * half.y + std::abs(p.z) * half.z <
                0)
                return false;
        return true;
    }
};

} // namespace engine
