// Conversions between what glTF files hold and what the engine does. In a file, x runs to the left of
// what faces z, and colours are light itself; here x runs to the right, and colours are those that
// screens get.
#pragma once

#include "engine/math/Matrix4.h"

namespace engine {

// The same function leads there and back.
constexpr Vector3 Mirrored(Vector3 v) { return {-v.x, v.y, v.z}; }
constexpr Quaternion Mirrored(Quaternion q) { return {q.x, -q.y, -q.z, q.w}; }
inline Matrix4 Mirrored(Matrix4 m) {
    for (int i : {1, 2, 3, 4, 8, 12})
        m.m[i] = -m.m[i];
    return m;
}

inline float ToScreen(float light) {
    if (light >= 1)
        return 1;
    return light <= 0.0031308f ? light * 12.92f : 1.055f * std::pow(light, 1 / 2.4f) - 0.055f;
}

} // namespace engine
