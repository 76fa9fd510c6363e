#include "player/MovePhotoCamera.h"

#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "media/ShowModelScene.h"

#include <algorithm>

namespace VantaClient {

DESCRIBE(MovePhotoCamera, Behaviour)

using engine::PointerEvent;

// -- Fingers ---------------------------------------------------------------------------------------------------

void MovePhotoCamera::OnPointerDown(const PointerEvent& event) {
    pointevent();
    if (fingers_.size() == 2)
        return;
    fingers_.push_back({event.pointer, event.position});
    if (fingers_.size() == 1)
        Watcher::Dispatch(MoxEventType::BeginDragView);
    else
        distance = Apart();
}

void MovePhotoCamera::OnDrag(const PointerEvent& event) {
    constexpr float ScaleStep = 10; // pixels
    auto finger = std::ranges::find(fingers_, event.pointer, &Finger::id);
    if (finger == fingers_.end())
        return;
    if (fingers_.size() == 1) {
        Vector2 offset = event.position - std::exchange(finger->position, event.position);
        RoleRotate(offset);
        if (auto stage = ShowModelScene::instance())
            stage->SpaceRote(offset.x, offset.y);
        return;
    }
    Vector2 before = Middle();
    finger->position = event.position;
    CameraMove(Middle() - before);
    if (float apart = Apart(); std::abs(apart - distance) > ScaleStep && distance > 0)
        CameraViewPortScale(apart / std::exchange(distance, apart));
}

void MovePhotoCamera::OnPointerUp(const PointerEvent& event) { Lift(event.pointer); }
void MovePhotoCamera::Disabled() {
    while (!fingers_.empty())
        Lift(fingers_[0].id);
}

void MovePhotoCamera::Lift(int id) {
    if (!std::erase_if(fingers_, [&](const Finger& finger) { return finger.id == id; }))
        return;
    if (auto stage = ShowModelScene::instance(); stage && stage->setpan)
        Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
    if (fingers_.empty())
        Watcher::Dispatch(MoxEventType::EndDragView);
}

// -- What they do ------------------------------------------------------------------------------------------------

void MovePhotoCamera::RoleRotate(Vector2 offset) {
    constexpr float Most = 50, Highest = 45, Lowest = -75;
    if (rotateAction)
        return rotateAction(offset.x);
    auto stage = ShowModelScene::instance();
    if (!stage || !stage->showrole)
        return;
    if (stage->setpan)
        return Watcher::Dispatch(MessageTypes::camerahandle, offset.x / 4, offset.y / 4);
    float x = std::clamp(offset.x, -Most, Most), y = std::clamp(offset.y, -Most, Most);
    Node& role = *stage->showrole;
    role.SetLocalRotation(role.LocalRotation() * Quaternion::FromAngles({0, -x, 0}));
    float tilt = std::remainder(stage->modelpan->LocalAngles().x, 360.f) + y / 2;
    stage->modelpan->SetLocalAngles({std::clamp(tilt, Lowest, Highest), 0, 0});
}

void MovePhotoCamera::CameraMove(Vector2 offset) {
    constexpr float Pace = 1 / 1200.f; // metres a pixel
    if (moveAction)
        return moveAction(offset);
    auto stage = ShowModelScene::instance();
    if (!stage || !stage->showrole)
        return;
    Node& role = *stage->showrole;
    const Node& view = stage->playercamera->ThisNode();
    Vector3 place = role.LocalPosition(),
            moved = place + (view.Right() * offset.x + view.Up() * offset.y) * Pace;
    role.SetLocalPosition({std::clamp(moved.x, -0.5f, 0.5f),
                           std::clamp(moved.y, -2 * role.LocalScale().x, 0.f), place.z});
}

void MovePhotoCamera::CameraViewPortScale(float output) {
    if (scaleAction)
        return scaleAction(output);
    auto stage = ShowModelScene::instance();
    if (!stage || !stage->showrole)
        return;
    float size = std::clamp(stage->showrole->LocalScale().z * output, 0.5f, 2.5f);
    stage->showrole->SetLocalScale({size, size, size});
}

} // namespace VantaClient
