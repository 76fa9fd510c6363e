// Vectors: places, directions and sizes. x is right, y up, z forward; the system is left-handed.
#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Two vectors are equal when they are closer than 0.00001, so that computed places compare.
constexpr float EqualDistanceSquared = 1e-10f;
constexpr float Pi = 3.14159265f;
// Multiply by this before std::sin and its like, which take radians: 90 becomes about 1.5708.
constexpr float DegreesToRadians = Pi / 180;
constexpr float RadiansToDegrees = 180 / Pi;

// t is held in [0, 1], so the result never runs past b: Lerp(2, 10, 0.25) is 4, and a t of 3 gives
// 10.
inline float Lerp(float a, float b, float t) { return a + (b - a) * std::clamp(t, 0.0f, 1.0f); }
// The angle in [0, 360).
inline float WrapAngle(float degrees) {
    // fmod keeps the sign of its input, so -30 stays -30 here and the next line makes it 330.
    float wrapped = std::fmod(degrees, 360.0f);
    return wrapped < 0 ? wrapped + 360 : wrapped;
}
// The way from one angle to another, in (-180, 180].
inline float AngleBetween(float from, float to) {
    // From 350 to 10 the difference of -340 wraps to 20; from 10 to 350 it is 340, which becomes
    // -20. Exactly half a turn stays 180.
    float way = WrapAngle(to - from);
    return way > 180 ? way - 360 : way;
}

struct Vector2 {
    float x = 0, y = 0;

    static const Vector2 Zero, One, Up, Right;

    constexpr Vector2 operator+(Vector2 v) const { return {x + v.x, y + v.y}; }
    constexpr Vector2 operator-(Vector2 v) const { return {x - v.x, y - v.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator*(Vector2 v) const { return {x * v.x, y * v.y}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 v) { return *this = *this + v; }
    constexpr Vector2& operator-=(Vector2 v) { return *this = *this - v; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    // A tolerance, not an exact match: a may equal b and b equal c while a and c differ, so it
    // doesn't suit hashing or sorted keys. Anything with a NaN in it equals nothing, itself
    // included.
    constexpr bool operator==(Vector2 v) const {
        return (*this - v).LengthSquared() < EqualDistanceSquared;
    }

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
    // A vector too short to have a direction gives zero instead of a division by almost nothing.
    // The result therefore has length 1 or 0, and callers that need a direction must expect the 0.
    Vector2 Normalised() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector2{};
    }
    static float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
    static constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
    static Vector2 Lerp(Vector2 a, Vector2 b, float t) {
        return a + (b - a) * std::clamp(t, 0.0f, 1.0f);
    }
};
inline constexpr Vector2 Vector2::Zero{0, 0}, Vector2::One{1, 1}, Vector2::Up{0, 1},
    Vector2::Right{1, 0};
constexpr Vector2 operator*(float f, Vector2 v) { return v * f; }

struct Vector3 {
    float x = 0, y = 0, z = 0;

    static const Vector3 Zero, One, Up, Down, Left, Right, Forward, Back;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // A flat vector turns into one with z = 0 unasked, while the way back has to be written out
    // because it drops z.
    constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}
    constexpr explicit operator Vector2() const { return {x, y}; }

    constexpr Vector3 operator+(Vector3 v) const { return {x + v.x, y + v.y, z + v.z}; }
    constexpr Vector3 operator-(Vector3 v) const { return {x - v.x, y - v.y, z - v.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator*(Vector3 v) const { return {x * v.x, y * v.y, z * v.z}; }
    // f is not checked, and 0 gives infinities or NaN; Matrix4::Project swaps a zero for 1 before
    // it comes here.
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 v) { return *this = *this + v; }
    constexpr Vector3& operator-=(Vector3 v) { return *this = *this - v; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    constexpr bool operator==(Vector3 v) const {
        return (*this - v).LengthSquared() < EqualDistanceSquared;
    }

    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }
    Vector3 Normalised() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }
    static float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
    static constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
    // The order matters, as swapping a and b flips the result: Cross(Right, Up) is (0, 0, 1),
    // which is Forward. Parallel vectors give zero, so normalising the result gives zero too.
    static constexpr Vector3 Cross(Vector3 a, Vector3 b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    // Degrees between the two directions.
    static float Angle(Vector3 a, Vector3 b);
    // Goes along the straight line, so between two directions the result is shorter than either;
    // normalise it where the length counts.
    static Vector3 Lerp(Vector3 a, Vector3 b, float t) {
        return a + (b - a) * std::clamp(t, 0.0f, 1.0f);
    }
    static Vector3 MoveTowards(Vector3 from, Vector3 to, float most);

    // "1,-2.5,0", as saved settings and messages keep it. None unless these are three numbers.
    static std::optional<Vector3> Parse(std::string_view text);
};
// These stand outside the struct because a type cannot hold constants of itself before it is
// complete; inline lets each file that includes this header share one definition.
inline constexpr Vector3 Vector3::Zero{0, 0, 0}, Vector3::One{1, 1, 1}, Vector3::Up{0, 1, 0},
    Vector3::Down{0, -1, 0}, Vector3::Left{-1, 0, 0}, Vector3::Right{1, 0, 0},
    Vector3::Forward{0, 0, 1}, Vector3::Back{0, 0, -1};
constexpr Vector3 operator*(float f, Vector3 v) { return v * f; }
// "1,-2.5,0"; Format takes vectors too.
std::string ToText(Vector2 value);
std::string ToText(Vector3 value);

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    // The same limit as for the shorter vectors, over all four numbers together: being off by
    // 0.000008 in two of them is already too much.
    constexpr bool operator==(Vector4 v) const {
        float a = x - v.x, b = y - v.y, c = z - v.z, d = w - v.w;
        return a * a + b * b + c * c + d * d < EqualDistanceSquared;
    }
};

} // namespace engine
