#include "games/table/FaceShot.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "player/PlayerCamera.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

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
    const auto wall = PlayerCamera::DistanceToWall(face, place);
    return wall ? face + (place - face).Normalised() * *wall : place;
}

static Pose Framing(const Node& who) {
    constexpr float offsety = 2.4f, offsetz = 4.4f, roX = 16;
    return {Before(who, offsetz, offsety), Quaternion::FromAngles({roX, who.Angles().y - 180, 0})};
}

void FaceShot::FlyTo(const Ref<Node>& camera, const Node& who, float seconds) {
    auto [place, rotation] = Framing(who);
    camera->SetPosition(Before(who, 15, 3));
    camera->SetRotation(rotation);
    engine::MoveTo(camera, place, seconds);
    KeepEdgesFree(camera);
}

// Whoever comes back into a meeting sees the others come to their places only then.
void FaceShot::MoveTo(const Ref<Node>& camera, const Ref<Node>& who, float seconds) {
    const Pose from{camera->Position(), camera->Rotation()};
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
    KeepEdgesFree(camera);
}

void FaceShot::KeepEdgesFree(const Ref<Node>& camera) {
    struct Unseen {
        std::vector<Ref<Ai>> people;
        ~Unseen() {
            for (const auto& ai : people)
                if (ai)
                    ai->LeaveOut(false);
        }
    };
    auto leaveOut = [view = camera->Get<engine::Camera>(),
                     unseen = std::make_shared<Unseen>()](float) {
        constexpr float Edge = 0.13f; // of the picture
        unseen->people.clear();
        for (const auto& [userId, ai] : AiController::GetInstance()->All()) {
            if (!ai)
                continue;
            const Vector3 face =
                view->WorldToViewport(ai->ThisNode().Position() + Vector3::Up * 1.2f);
            const bool isBelow = face.z > 0 && std::abs(face.x - 0.5f) > 0.5f - Edge;
            ai->LeaveOut(isBelow);
            if (isBelow)
                unseen->people.push_back(ai);
        }
    };
    engine::StartTween(camera, 1, leaveOut).SetLoops(-1);
}
