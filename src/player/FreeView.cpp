/*
 * Measures the free way between points in a room. FreeView first lets DistanceToWall shorten the
 * way to a camera, then looks back from there in a fan of rays and takes the mean of their
 * lengths.
 */
#include "player/FreeView.h"

#include "engine/physics/Physics.h"

using engine::Physics;

int Surroundings() {
    static const int layers = ~engine::Layers::Mask({"player", "AIPlayer"});
    return layers;
}

// The camera's own width is part of the way, or the picture's corners would look into the wall.
std::optional<float> DistanceToWall(Vector3 from, Vector3 to) {
    Vector3 way = to - from;
    float length = way.Length();
    // Equal points have no direction, and the division below would fail.
    if (length <= 0)
        return std::nullopt;
    for (const auto& hit : Physics::CastSphereAll(from, 0.15f, way / length, length, Surroundings(),
                                                  engine::Triggers::Skip))
        if (hit.collider->ThisNode().Tag() == "camera_zoom")
            return hit.distance;
    return std::nullopt;
}

float FreeView(Vector3 eyes, Vector3 way) {
    constexpr int Edge = 45, Step = 15; // degrees
    way = way.Normalised() * DistanceToWall(eyes, eyes + way).value_or(way.Length());
    const float length = way.Length();
    float all = 0;
    // Seven rays, from -45 to 45 degrees. One that hits nothing counts with the full length, so an
    // open view gives exactly that.
    for (int turn = -Edge; turn <= Edge; turn += Step) {
        auto hit = Physics::CastRay(eyes + way,
                                    Quaternion::FromAngles({0, float(turn), 0}) * -way.Normalised(),
                                    length, Surroundings(), engine::Triggers::Skip);
        all += hit ? hit->distance : length;
    }
    return all / (2 * Edge / Step + 1);
}
