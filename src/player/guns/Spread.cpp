/*
 * Finds the point a shot is meant for, bends its way a little, and reads the ways that others
 * send. The user's shot passes AimedAt and then Spread; one from the net passes ReadShot alone, as
 * its way was bent before it was sent.
 */
#include "player/guns/Spread.h"

#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "player/CameraController.h"
#include "util/GameTool.h"

std::optional<Vector3> AimedAt(Vector3 muzzle, float range, Vector2 cross) {
    using engine::Physics;
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return std::nullopt;
    auto ray = camera->ViewportToRay(cross);
    int layers = Physics::RayLayers & ~engine::Layers::Mask({"player", "bullet"});
    for (const auto& hit :
         Physics::CastRayAll(ray.origin, ray.direction, range, layers, engine::Triggers::Skip))
        // Skips things between camera and gun.
        if (Vector3::Dot(hit.point - muzzle, ray.direction) > 0)
            return hit.point;
    // Nothing was hit: the shot still gets a goal, range away from the camera and not from the
    // muzzle.
    return ray.origin + ray.direction * range;
}

Vector3 Spread(Vector3 direction) {
    constexpr float Share = 1 / 90.f; // of the way to any other direction
    Vector3 aside;
    // Draws again outside the unit ball, so that the corners of the cube are not favoured. A zero
    // vector has no direction to turn to.
    do
        aside = {GameTool::Random(-1.f, 1.f), GameTool::Random(-1.f, 1.f),
                 GameTool::Random(-1.f, 1.f)};
    while (aside.LengthSquared() > 1 || aside.LengthSquared() == 0);
    // The turn is a ninetieth of the way to aside, so at most 180 / 90 = 2 degrees. The length
    // changes as little: an aside of length 0.5 leaves 1 - 0.5 / 90, about 0.994 of it.
    Quaternion turn = Quaternion::FromTo(direction, aside);
    return Quaternion::Slerp({}, turn, Share) * direction * (1 + (aside.Length() - 1) * Share);
}

std::optional<Vector3> ReadShot(const std::string& direction) {
    auto way = Vector3::Parse(direction);
    if (way && way->Length() > 0.5f && way->Length() < 2)
        return way;
    Log::Warning("a damaged shot: " + direction);
    return std::nullopt;
}
