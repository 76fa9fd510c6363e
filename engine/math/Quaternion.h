// Quaternion: a rotation. Angles are degrees about x (pitch), y (yaw) and z (roll); roll is applied
// first, then pitch, then yaw.
#pragma once

#include "engine/math/Vector.h"

namespace engine {

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    static const Quaternion Identity;

    static Quaternion FromAngles(Vector3 degrees);
    static Quaternion FromAxis(Vector3 axis, float degrees);
    // Looks along `forward` with `up` as upright as it gets.
    static Quaternion LookAlong(Vector3 forward, Vector3 up = Vector3::Up);
    static Quaternion FromTo(Vector3 from, Vector3 to);

    Vector3 Angles() const; // each in [0, 360)
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalised() const;

    // The right one is applied first.
    constexpr Quaternion operator*(Quaternion q) const {
        return {w * q.x + x * q.w + y * q.z - z * q.y, w * q.y + y * q.w + z * q.x - x * q.z,
                w * q.z + z * q.w + x * q.y - y * q.x, w * q.w - x * q.x - y * q.y - z * q.z};
    }
    constexpr Vector3 operator*(Vector3 v) const {
        Vector3 axis{x, y, z};
        Vector3 t = Vector3::Cross(axis, v) * 2;
        return v + t * w + Vector3::Cross(axis, t);
    }
    // The same rotation, whichever of its two signs is written.
    constexpr bool operator==(Quaternion q) const { return std::abs(Dot(*this, q)) > 0.999999f; }

    static constexpr float Dot(Quaternion a, Quaternion b) {
        return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    }
    static float Angle(Quaternion a, Quaternion b); // degrees
    static Quaternion Slerp(Quaternion a, Quaternion b, float t);
    static Quaternion RotateTowards(Quaternion from, Quaternion to, float mostDegrees);
};
inline constexpr Quaternion Quaternion::Identity{0, 0, 0, 1};

} // namespace engine
