/*
 * Works out where the camera stands to look at somebody's face, and brings it there. Framing gives
 * the final pose for both ways: FlyTo comes in from further off, MoveTo blends from wherever the
 * camera is.
 */
#include "games/table/FaceShot.h"

#include "engine/scene/Tween.h"
#include "player/FreeView.h"

namespace {
struct Pose {
    Vector3 place;
    Quaternion rotation;
};
} // namespace

// Whoever faces a wall is seen from before it.
static Vector3 Before(const Node& who, float offsetz, float offsety) {
    const Vector3 face = who.Position() + Vector3::Up * 1.4f,
                  place = who.Position() + who.Forward() * offsetz + Vector3::Up * offsety;
    // If a wall is in between, the camera stops on the line from the face, at the wall's distance.
    const auto wall = DistanceToWall(face, place);
    return wall ? face + (place - face).Normalised() * *wall : place;
}

static Pose Framing(const Node& who) {
    constexpr float offsety = 2.15f, roX = 16;
    // Half a turn from where they look, so the camera looks back at them: for 90 degrees it gets
    // -90.
    return {Before(who, FaceShot::Distance, offsety),
            Quaternion::FromAngles({roX, who.Angles().y - 180, 0})};
}

void FaceShot::FlyTo(const Ref<Node>& camera, const Node& who, float seconds) {
    auto [place, rotation] = Framing(who);
    camera->SetPosition(Before(who, 15, 3));
    // Has its final rotation from the start; only the position moves.
    camera->SetRotation(rotation);
    engine::MoveTo(camera, place, seconds);
}

// Whoever comes back into a meeting sees the others come to their places only then.
void FaceShot::MoveTo(const Ref<Node>& camera, const Ref<Node>& who, float seconds) {
    const Pose from{camera->Position(), camera->Rotation()};
    // Copies both references, as the tween runs on after this call. The goal is worked out anew at
    // each step, so the camera still ends before somebody who moves meanwhile.
    auto move = [=](float part) {
        if (!who)
            return;
        auto [place, rotation] = Framing(*who);
        camera->SetPosition(engine::Mix(from.place, place, part));
        camera->SetRotation(engine::Mix(from.rotation, rotation, part));
    };
    if (seconds > 0)
        engine::StartTween(camera, seconds, move);
    else
        move(1);
}
