/*
 * Solves the throwing parabola for start velocities, angles, times and points. The way is split
 * into the distance over the ground, covered at a steady speed, and the height, which gravity
 * bends. VelocityByAngle and VelocityByA share Throw, VelocityByHeight finds a time for
 * VelocityByTime, and VelocitiesBySpeed builds on AnglesBySpeed.
 */
#include "components/courses/ProjectileMathf.h"

static float Down() { return engine::Physics::Gravity().y; } // below 0
static Vector3 OverGround(Vector3 way) { return {way.x, 0, way.z}; }

// `slope`: how much it rises for each step ahead at its start.
static std::optional<Vector3> Throw(Vector3 way, float slope) {
    Vector3 ground = OverGround(way);
    float far = ground.Length();
    // Comes from way.y = far * slope + gravity * far² / (2 * speed²), with speed over the ground.
    // With gravity -10, 10 ahead on the level and slope 1 it is 50: about 7.07 ahead and as much
    // up.
    float squared = Down() * far * far / (2 * (way.y - far * slope));
    // Negative when the end lies above the line of the starting slope, since gravity can't lift.
    // The negated test refuses NaN as well.
    if (far <= 0 || !(squared > 0) || !std::isfinite(squared))
        return std::nullopt;
    float speed = std::sqrt(squared);
    return ground * (speed / far) + Vector3{0, speed * slope, 0};
}

std::optional<Vector3> ProjectileMathf::VelocityByAngle(Vector3 start, Vector3 end,
                                                        float elevationAngle) {
    return Throw(end - start, std::tan(elevationAngle / engine::RadiansToDegrees));
}

std::optional<Vector3> ProjectileMathf::VelocityByA(Vector3 start, Vector3 end, float a) {
    Vector3 way = end - start;
    float far = OverGround(way).Length();
    // The parabola has to pass through the end, which fixes b, its slope at the start.
    return Throw(way, way.y / far - a * far);
}

Vector3 ProjectileMathf::VelocityByTime(Vector3 start, Vector3 end, float time) {
    return (end - start) / time - Vector3{0, Down() * time / 2, 0};
}

Vector3 ProjectileMathf::VelocityByHeight(Vector3 start, Vector3 end, float heightFromEnd) {
    auto fall = [](float height) { return std::sqrt(std::max(-2 * height / Down(), 0.f)); };
    float apex = end.y + heightFromEnd;
    // Up to the top and down again: with gravity -10, equal heights and a top 5 above, 1 + 1
    // seconds. If the top would lie below the start, the time is that of a plain fall.
    float time =
        apex >= start.y ? fall(apex - start.y) + fall(heightFromEnd) : fall(start.y - end.y);
    return VelocityByTime(start, end, std::max(time, 0.01f));
}

std::optional<ProjectileMathf::Angles> ProjectileMathf::AnglesBySpeed(Vector3 start, Vector3 end,
                                                                      float speed) {
    Vector3 way = end - start;
    float far = OverGround(way).Length();
    // The slope s solves s² + k * s + 1 - way.y * k / far = 0. With gravity -10 and speed 10, 10
    // ahead on the level is the limit: k is -2, inside is 0 and both angles are 45. Farther off,
    // inside is negative.
    float k = 2 * speed * speed / (far * Down()), inside = k * k - 4 * (1 - way.y * k / far);
    if (far <= 0 || !(inside >= 0))
        return std::nullopt;
    auto angle = [](float slope) { return std::atan(slope) * engine::RadiansToDegrees; };
    return Angles{angle((-k - std::sqrt(inside)) / 2), angle((std::sqrt(inside) - k) / 2)};
}

std::optional<ProjectileMathf::Arcs> ProjectileMathf::VelocitiesBySpeed(Vector3 start, Vector3 end,
                                                                        float speed) {
    auto angles = AnglesBySpeed(start, end, speed);
    if (!angles)
        return std::nullopt;
    Vector3 ahead = OverGround(end - start).Normalised();
    auto aim = [&](float degrees) {
        float angle = degrees / engine::RadiansToDegrees;
        return ahead * (speed * std::cos(angle)) + Vector3{0, speed * std::sin(angle), 0};
    };
    return Arcs{aim(angles->low), aim(angles->high)};
}

float ProjectileMathf::VelocityGetTime(Vector3 start, Vector3 end, Vector3 velocity) {
    return OverGround(end - start).Length() / OverGround(velocity).Length();
}

Vector3 ProjectileMathf::PositionAtTime(Vector3 origin, Vector3 velocity, float time,
                                        float gAcceleration) {
    return origin + velocity * time + Vector3{0, gAcceleration * time * time / 2, 0};
}

std::vector<Vector3> ProjectileMathf::Positions(Vector3 origin, Vector3 velocity, float distance,
                                                int count, float gAcceleration) {
    // Seconds for one of count - 1 equal steps. A velocity straight up would divide by 0, so
    // callers keep that out.
    float step = distance / OverGround(velocity).Length() / float(count - 1);
    std::vector<Vector3> way{origin};
    for (int i = 1; i < count; ++i)
        way.push_back(PositionAtTime(origin, velocity, step * float(i), gAcceleration));
    return way;
}
