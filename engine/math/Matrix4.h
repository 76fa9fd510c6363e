// Matrix4: a placement or a projection, stored column by column; vectors stand on its right.
#pragma once

#include "engine/math/Quaternion.h"

namespace engine {

// Carries places and directions from one space into another. Place or FromAxes fills the numbers:
// m[0..2], m[4..6] and m[8..10] say where the x, y and z axes go, and m[12..14] is the position.
// Point, Direction and Project read them in that order, and Position and Scale take them apart
// again. A fresh matrix changes nothing.
struct Matrix4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    // q must have length 1, or the turn stretches as well. Each column is a turned axis times its
    // scale: 90 degrees about y is q = (0, 0.707, 0, 0.707), so yy and wy are 0.5 and the z column
    // becomes (1, 0, 0), forward turned to the right.
    static Matrix4 Place(Vector3 position, Quaternion q, Vector3 scale) {
        float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z;
        float xy = q.x * q.y, xz = q.x * q.z, yz = q.y * q.z;
        float wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
        return {{(1 - 2 * (yy + zz)) * scale.x, 2 * (xy + wz) * scale.x, 2 * (xz - wy) * scale.x, 0,
                 2 * (xy - wz) * scale.y, (1 - 2 * (xx + zz)) * scale.y, 2 * (yz + wx) * scale.y, 0,
                 2 * (xz + wy) * scale.z, 2 * (yz - wx) * scale.z, (1 - 2 * (xx + yy)) * scale.z, 0,
                 position.x, position.y, position.z, 1}};
    }
    static Matrix4 FromAxes(Vector3 x, Vector3 y, Vector3 z, Vector3 position = {}) {
        return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y,
                 position.z, 1}};
    }
    static Matrix4 Perspective(float verticalDegrees, float aspect, float near, float far);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float near,
                                float far);

    // Applies b first and this one second, so a parent's matrix stands to the left of its child's.
    Matrix4 operator*(const Matrix4& b) const {
        Matrix4 result;
        for (int column = 0; column < 4; ++column)
            for (int row = 0; row < 4; ++row)
                result.m[column * 4 + row] =
                    m[row] * b.m[column * 4] + m[4 + row] * b.m[column * 4 + 1] +
                    m[8 + row] * b.m[column * 4 + 2] + m[12 + row] * b.m[column * 4 + 3];
        return result;
    }
    Vector3 Point(Vector3 v) const {
        return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12],
                m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13],
                m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14]};
    }
    // Without the position.
    Vector3 Direction(Vector3 v) const {
        return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
                m[2] * v.x + m[6] * v.y + m[10] * v.z};
    }
    // Through a projection, divided by its depth: x and y in [-1, 1] are in view.
    Vector3 Project(Vector3 v) const {
        float w = m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15];
        // A w of 0 cannot divide, so the point then stays as Point gave it.
        return Point(v) / (w == 0 ? 1 : w);
    }

    Vector3 Position() const { return {m[12], m[13], m[14]}; }
    Quaternion Rotation() const;
    // Lengths have no sign: an axis scaled by -2 reads as 2.
    Vector3 Scale() const {
        return {Vector3{m[0], m[1], m[2]}.Length(), Vector3{m[4], m[5], m[6]}.Length(),
                Vector3{m[8], m[9], m[10]}.Length()};
    }
    Matrix4 Inverse() const;
};

} // namespace engine
