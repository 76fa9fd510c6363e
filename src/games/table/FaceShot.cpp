#include "games/table/FaceShot.h"

#include "engine/scene/Tween.h"
#include "player/PlayerCamera.h"

namespace {
struct Pose {
    Vector3 place;
    Quaternion rotation;
};
} // namespace

static Pose Framing(const Node& who) {
    constexpr float offsety = 2.4f, offsetz = 4.4f, roX = 16;
    return {who.Position() + who.Forward() * offsetz + Vector3::Up * offsety,
            Quaternion::FromAngles({roX, who.Angles().y - 180, 0})};
}

void FaceShot::FlyTo(const Ref<Node>& camera, const Node& who, float seconds) {
    auto [place, rotation] = Framing(who);
    const Vector3 face = who.Position() + Vector3::Up * 1.4f,
                  way = who.Forward() * 15 + Vector3::Up * 1.6f;
    const auto wall = PlayerCamera::DistanceToWall(face, face + way);
    camera->SetPosition(wall ? face + way.Normalised() * *wall : face + way);
    camera->SetRotation(rotation);
    engine::MoveTo(camera, place, seconds);
}

void FaceShot::MoveTo(const Ref<Node>& camera, const Node& who, float seconds) {
    auto [place, rotation] = Framing(who);
    if (seconds > 0) {
        engine::MoveTo(camera, place, seconds);
        engine::TurnTo(camera, rotation, seconds);
    } else {
        camera->SetPosition(place);
        camera->SetRotation(rotation);
    }
}
