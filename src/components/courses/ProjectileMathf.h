// ProjectileMathf: how to throw something so that it arrives.
// Not in use yet: VelocityByA, VelocityByHeight.
#pragma once

#include "engine/physics/Physics.h"

class ProjectileMathf {
public:
    // None when no throw gets there like that. Angles in degrees above the horizon.
    static std::optional<Vector3> VelocityByAngle(Vector3 start, Vector3 end, float elevationAngle);
    // Along the parabola a·x² + b·x, with x over the ground: none unless `a` is below 0.
    static std::optional<Vector3> VelocityByA(Vector3 start, Vector3 end, float a);
    static Vector3 VelocityByTime(Vector3 start, Vector3 end, float time);
    static Vector3 VelocityByHeight(Vector3 start, Vector3 end,
                                    float heightFromEnd); // passes so far above it

    struct Angles {
        float low, high;
    };
    static std::optional<Angles> AnglesBySpeed(Vector3 start, Vector3 end, float speed);
    struct Arcs {
        Vector3 low, high;
    };
    static std::optional<Arcs> VelocitiesBySpeed(Vector3 start, Vector3 end, float speed);

    static float VelocityGetTime(Vector3 start, Vector3 end, Vector3 velocity);
    static Vector3 PositionAtTime(Vector3 origin, Vector3 velocity, float time,
                                  float gAcceleration = engine::Physics::Gravity().y);
    // `count` points of the way, the last one `distance` away over the ground.
    static std::vector<Vector3> Positions(Vector3 origin, Vector3 velocity, float distance,
                                          int count,
                                          float gAcceleration = engine::Physics::Gravity().y);
};
