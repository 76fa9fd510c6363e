/*
 * Implements the longer parts of the vector, quaternion, matrix and colour types. Angles come in
 * and go out in degrees and are turned into radians only around the trigonometric calls. Matrices
 * store their axes in elements 0 to 2, 4 to 6 and 8 to 10 and the shift in 12 to 14. Many
 * functions have a branch for input where the general formula would divide by almost 0, such as
 * zero vectors, opposite directions or nearly equal rotations.
 */
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/math/Colour.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Rect.h"

namespace engine {

float Vector3::Angle(Vector3 a, Vector3 b) {
    float lengths = std::sqrt(a.LengthSquared() * b.LengthSquared());
    if (lengths < 1e-15f)
        return 0;
    // Rounding can push the quotient just past 1, where acos would give NaN; the clamp prevents
    // that.
    return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * RadiansToDegrees;
}

Vector3 Vector3::MoveTowards(Vector3 from, Vector3 to, float most) {
    Vector3 way = to - from;
    float length = way.Length();
    // Never overshoots: from 0 towards 10 with 3 gives 3, and with 12 gives 10.
    return length <= most || length == 0 ? to : from + way * (most / length);
}

std::optional<Vector3> Vector3::Parse(std::string_view text) {
    float numbers[3];
    auto parts = Split(text, ",");
    if (parts.size() != std::size(numbers))
        return std::nullopt;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        auto number = ParseNumber(parts[i]);
        // Asked of the value after the cast, since that is what gets stored.
        if (!number || !std::isfinite(float(*number)))
            return std::nullopt;
        numbers[i] = float(*number);
    }
    return Vector3(numbers[0], numbers[1], numbers[2]);
}

std::string ToText(Vector2 value) { return Format("{0},{1}", value.x, value.y); }
std::string ToText(Vector3 value) { return Format("{0},{1},{2}", value.x, value.y, value.z); }

// A quaternion holds half the angle: 90 degrees about y gives about 0.707 in both y and w.
Quaternion Quaternion::FromAxis(Vector3 axis, float degrees) {
    float half = degrees * DegreesToRadians / 2;
    Vector3 part = axis.Normalised() * std::sin(half);
    return {part.x, part.y, part.z, std::cos(half)};
}

// Angles() takes exactly this order of yaw, pitch and roll apart again, so the two have to change
// together.
Quaternion Quaternion::FromAngles(Vector3 degrees) {
    return FromAxis(Vector3::Up, degrees.y) * FromAxis(Vector3::Right, degrees.x) *
           FromAxis(Vector3::Forward, degrees.z);
}

Vector3 Quaternion::Angles() const {
    Quaternion q = Normalised();
    float sinPitch = 2 * (q.w * q.x - q.y * q.z);
    Vector3 angles;
    // This also catches a sine that rounding has pushed past 1, which asin couldn't take. Near the
    // poles the arguments of both atan2 calls below shrink towards 0 and would give noise.
    if (std::abs(sinPitch) > 0.99999f) { // looking straight up or down: all turning is yaw
        angles = {std::copysign(Pi / 2, sinPitch), 2 * std::atan2(q.y, q.w), 0};
    } else {
        angles = {std::asin(sinPitch),
                  std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y)),
                  std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z))};
    }
    angles *= RadiansToDegrees;
    return {WrapAngle(angles.x), WrapAngle(angles.y), WrapAngle(angles.z)};
}

// Something too short to have a direction becomes Identity instead of being divided by almost 0.
Quaternion Quaternion::Normalised() const {
    float length = std::sqrt(Dot(*this, *this));
    if (length < 1e-12f)
        return Identity;
    return {x / length, y / length, z / length, w / length};
}

Quaternion Quaternion::LookAlong(Vector3 forward, Vector3 up) {
    forward = forward.Normalised();
    if (forward == Vector3::Zero)
        return Identity;
    Vector3 right = Vector3::Cross(up, forward).Normalised();
    if (right == Vector3::Zero) // looking along `up`
        return FromTo(Vector3::Forward, forward);
    // The upper axis is worked out anew from the other two, so `up` needs only a rough direction
    // and the three axes still stand square.
    return Matrix4::FromAxes(right, Vector3::Cross(forward, right), forward).Rotation();
}

Quaternion Quaternion::FromTo(Vector3 from, Vector3 to) {
    from = from.Normalised();
    to = to.Normalised();
    float cosine = Vector3::Dot(from, to);
    if (cosine < -0.99999f) { // any axis square to it will do
        // Takes a helper axis that `from` doesn't lie along, because the cross product of parallel
        // vectors is zero.
        Vector3 axis = Vector3::Cross(std::abs(from.x) < 0.9f ? Vector3::Right : Vector3::Up, from);
        return FromAxis(axis, 180);
    }
    Vector3 axis = Vector3::Cross(from, to);
    // The cross product has the length of the sine, and sine and 1 + cosine stand in the ratio of
    // the half angle's sine and cosine. Scaling to length 1 thus gives the half angle without any
    // trigonometry; at 180 degrees both would vanish, hence the branch above.
    return Quaternion{axis.x, axis.y, axis.z, 1 + cosine}.Normalised();
}

float Quaternion::Angle(Quaternion a, Quaternion b) {
    // A quaternion and its negative are the same rotation, so the sign is dropped.
    float cosine = std::min(std::abs(Dot(a, b)), 1.0f);
    // Treats angles below about 0.16 degrees as none, since acos is coarse so close to 1.
    return cosine > 0.999999f ? 0 : std::acos(cosine) * 2 * RadiansToDegrees;
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    float cosine = Dot(a, b);
    float sign = cosine < 0 ? -1.0f : 1.0f; // the shorter way round
    cosine *= sign;
    float fromA = 1 - t, fromB = t;
    // For closer rotations sin(angle) nears 0, so the plain weights stay and the final Normalised
    // makes up for the length.
    if (cosine < 0.9995f) {
        float angle = std::acos(cosine);
        fromA = std::sin(angle * (1 - t)) / std::sin(angle);
        fromB = std::sin(angle * t) / std::sin(angle);
    }
    fromB *= sign;
    return Quaternion{a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB,
                      a.z * fromA + b.z * fromB, a.w * fromA + b.w * fromB}
        .Normalised();
}

Quaternion Quaternion::RotateTowards(Quaternion from, Quaternion to, float mostDegrees) {
    float angle = Angle(from, to);
    // Where Angle reports 0, the result is `to` for any step of 0 or more, so the division is
    // never reached with 0.
    return angle <= mostDegrees ? to : Slerp(from, to, mostDegrees / angle);
}

// Looks along positive z and brings depth to -1 at `near` and 1 at `far` after the division by w.
// With 1 and 3, elements 10 and 14 are 2 and -3: z of 1 gives -1 / 1, and z of 3 gives 3 / 3.
Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float near, float far) {
    float f = 1 / std::tan(verticalDegrees * DegreesToRadians / 2);
    Matrix4 m = {};
    m.m[0] = f / aspect;
    m.m[5] = f;
    m.m[10] = (far + near) / (far - near);
    m.m[11] = 1;
    m.m[14] = -2 * far * near / (far - near);
    // w must be z alone, which element 11 provides; anything here would be added to it.
    m.m[15] = 0;
    return m;
}

// Brings each range to -1 to 1. From 0 to 200 across, the factor is 0.01 and the shift -1, so 0
// becomes -1 and 200 becomes 1.
Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near,
                              float far) {
    Matrix4 m = {};
    m.m[0] = 2 / (right - left);
    m.m[5] = 2 / (top - bottom);
    m.m[10] = 2 / (far - near);
    m.m[12] = -(right + left) / (right - left);
    m.m[13] = -(top + bottom) / (top - bottom);
    m.m[14] = -(far + near) / (far - near);
    m.m[15] = 1;
    return m;
}

Matrix4 Matrix4::Inverse() const {
    // The general inverse by cofactors, in double, since camera matrices mix large and small.
    double a[16], b[16];
    std::copy(m, m + 16, a);
    // Each value is a signed determinant of the 3 by 3 elements outside one row and column. They
    // are written to their transposed places at once, so dividing by the determinant is all that
    // is left.
    b[0] = a[5] * a[10] * a[15] - a[5] * a[11] * a[14] - a[9] * a[6] * a[15] + a[9] * a[7] * a[14] +
           a[13] * a[6] * a[11] - a[13] * a[7] * a[10];
    b[4] = -a[4] * a[10] * a[15] + a[4] * a[11] * a[14] + a[8] * a[6] * a[15] -
           a[8] * a[7] * a[14] - a[12] * a[6] * a[11] + a[12] * a[7] * a[10];
    b[8] = a[4] * a[9] * a[15] - a[4] * a[11] * a[13] - a[8] * a[5] * a[15] + a[8] * a[7] * a[13] +
           a[12] * a[5] * a[11] - a[12] * a[7] * a[9];
    b[12] = -a[4] * a[9] * a[14] + a[4] * a[10] * a[13] + a[8] * a[5] * a[14] -
            a[8] * a[6] * a[13] - a[12] * a[5] * a[10] + a[12] * a[6] * a[9];
    b[1] = -a[1] * a[10] * a[15] + a[1] * a[11] * a[14] + a[9] * a[2] * a[15] -
           a[9] * a[3] * a[14] - a[13] * a[2] * a[11] + a[13] * a[3] * a[10];
    b[5] = a[0] * a[10] * a[15] - a[0] * a[11] * a[14] - a[8] * a[2] * a[15] + a[8] * a[3] * a[14] +
           a[12] * a[2] * a[11] - a[12] * a[3] * a[10];
    b[9] = -a[0] * a[9] * a[15] + a[0] * a[11] * a[13] + a[8] * a[1] * a[15] - a[8] * a[3] * a[13] -
           a[12] * a[1] * a[11] + a[12] * a[3] * a[9];
    b[13] = a[0] * a[9] * a[14] - a[0] * a[10] * a[13] - a[8] * a[1] * a[14] + a[8] * a[2] * a[13] +
            a[12] * a[1] * a[10] - a[12] * a[2] * a[9];
    b[2] = a[1] * a[6] * a[15] - a[1] * a[7] * a[14] - a[5] * a[2] * a[15] + a[5] * a[3] * a[14] +
           a[13] * a[2] * a[7] - a[13] * a[3] * a[6];
    b[6] = -a[0] * a[6] * a[15] + a[0] * a[7] * a[14] + a[4] * a[2] * a[15] - a[4] * a[3] * a[14] -
           a[12] * a[2] * a[7] + a[12] * a[3] * a[6];
    b[10] = a[0] * a[5] * a[15] - a[0] * a[7] * a[13] - a[4] * a[1] * a[15] + a[4] * a[3] * a[13] +
            a[12] * a[1] * a[7] - a[12] * a[3] * a[5];
    b[14] = -a[0] * a[5] * a[14] + a[0] * a[6] * a[13] + a[4] * a[1] * a[14] - a[4] * a[2] * a[13] -
            a[12] * a[1] * a[6] + a[12] * a[2] * a[5];
    b[3] = -a[1] * a[6] * a[11] + a[1] * a[7] * a[10] + a[5] * a[2] * a[11] - a[5] * a[3] * a[10] -
           a[9] * a[2] * a[7] + a[9] * a[3] * a[6];
    b[7] = a[0] * a[6] * a[11] - a[0] * a[7] * a[10] - a[4] * a[2] * a[11] + a[4] * a[3] * a[10] +
           a[8] * a[2] * a[7] - a[8] * a[3] * a[6];
    b[11] = -a[0] * a[5] * a[11] + a[0] * a[7] * a[9] + a[4] * a[1] * a[11] - a[4] * a[3] * a[9] -
            a[8] * a[1] * a[7] + a[8] * a[3] * a[5];
    b[15] = a[0] * a[5] * a[10] - a[0] * a[6] * a[9] - a[4] * a[1] * a[10] + a[4] * a[2] * a[9] +
            a[8] * a[1] * a[6] - a[8] * a[2] * a[5];
    // Reuses four of the cofactors instead of working out the determinant separately.
    double determinant = a[0] * b[0] + a[1] * b[4] + a[2] * b[8] + a[3] * b[12];
    Matrix4 result = {};
    if (determinant == 0) // something scaled to nothing has no way back
        return result;
    for (int i = 0; i < 16; ++i)
        result.m[i] = float(b[i] / determinant);
    return result;
}

Quaternion Matrix4::Rotation() const {
    // Scaling each axis to length 1 takes the matrix's scale out of the result.
    Vector3 x = Vector3{m[0], m[1], m[2]}.Normalised();
    Vector3 y = Vector3{m[4], m[5], m[6]}.Normalised();
    Vector3 z = Vector3{m[8], m[9], m[10]}.Normalised();
    // Flipping one axis is enough whichever one was mirrored: a scale of -1 along y comes out as a
    // half turn about z.
    if (Vector3::Dot(Vector3::Cross(x, y), z) < 0)
        x = -x; // mirrored: the rotation of what is left when the mirror is taken away
    float trace = x.x + y.y + z.z;
    Quaternion q;
    // Each branch takes the root for a component that is large enough to divide by; s is four
    // times that component. Without a turn the trace is 3, s is 4 and w is 1. A half turn about x
    // has a trace of -1 and goes to the next branch, where x becomes 1.
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        q = {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    } else if (x.x > y.y && x.x > z.z) {
        float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        q = {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    } else if (y.y > z.z) {
        float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        q = {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    } else {
        float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
        q = {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
    }
    return q.Normalised();
}

std::optional<Colour> Colour::Parse(std::string_view text) {
    if (text.starts_with('#'))
        text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8)
        return std::nullopt;
    // Opacity starts at full, for texts of six digits.
    unsigned parts[4] = {0, 0, 0, 255};
    for (std::size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        // 16 stands for a character that is no hex digit and makes the whole text fail.
        unsigned digit = c >= '0' && c <= '9'   ? c - '0'
                         : c >= 'a' && c <= 'f' ? c - 'a' + 10
                         : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                                : 16;
        if (digit > 15)
            return std::nullopt;
        // The first digit of a pair is stored, the second moves it up: "8F" gives 8, then 8 * 16 +
        // 15 = 143.
        parts[i / 2] = i % 2 ? parts[i / 2] * 16 + digit : digit;
    }
    return FromBytes(parts[0], parts[1], parts[2], parts[3]);
}

std::string Colour::ToHex() const {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string text;
    for (float part : {r, g, b, a}) {
        // Adding a half rounds to the nearest byte: 0.5 becomes 128 and is written as "80". The
        // clamp keeps the index into `digits` in range for parts outside 0 to 1.
        int byte = int(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
        text += digits[byte / 16];
        text += digits[byte % 16];
    }
    return text;
}

} // namespace engine
