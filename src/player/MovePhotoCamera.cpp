/*
 * Turns pointer events into gestures on the avatar of ShowModelScene. OnPointerDown enters fingers
 * and Lift removes them. In between, OnDrag passes the way of a single finger to RoleRotate, and
 * that of two to CameraMove and then CameraViewPortScale. Each of these three leaves the work to
 * the page's callback if there is one.
 */
#include "player/MovePhotoCamera.h"

#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "media/ShowModelScene.h"

#include <algorithm>

namespace VantaClient {

DESCRIBE(MovePhotoCamera, Behaviour)

using engine::PointerEvent;

// -- Fingers ---------------------------------------------------------------------------------------------------

void MovePhotoCamera::OnPointerDown(const PointerEvent& event) {
    pointevent();
    // A third finger is told to the listeners but not kept, so its drags and its lifting find no
    // entry and do nothing.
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
        // Keeps the new position and yields the step since the last event.
        Vector2 offset = event.position - std::exchange(finger->position, event.position);
        RoleRotate(offset);
        if (auto stage = ShowModelScene::instance())
            stage->SpaceRote(offset.x, offset.y);
        return;
    }
    // Has to be taken before the finger's position changes. If one finger moves 10 pixels, the
    // middle moves 5.
    Vector2 before = Middle();
    finger->position = event.position;
    CameraMove(before, Middle());
    // Small changes wait until they add up: from 200 to 205 nothing happens, at 211 it scales by
    // 1.055 and 211 is the new measure. A distance of 0 can't be divided by.
    if (float apart = Apart(); std::abs(apart - distance) > ScaleStep && distance > 0)
        CameraViewPortScale(apart / std::exchange(distance, apart));
}

void MovePhotoCamera::OnPointerUp(const PointerEvent& event) { Lift(event.pointer); }
void MovePhotoCamera::Disabled() {
    // Lifts whatever is still down, so that EndDragView follows here too. Each Lift removes an
    // entry, which ends the loop.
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
    // A pixel turns by one degree and tilts by half of one, so a single event turns by 50 at most
    // and tilts by 25.
    float x = std::clamp(offset.x, -Most, Most), y = std::clamp(offset.y, -Most, Most);
    Node& role = *stage->showrole;
    role.SetLocalRotation(role.LocalRotation() * Quaternion::FromAngles({0, -x, 0}));
    // Angles may come as 350 instead of -10. Unconverted, the clamp would make 45 of that.
    float tilt = std::remainder(stage->modelpan->LocalAngles().x, 360.f) + y / 2;
    stage->modelpan->SetLocalAngles({std::clamp(tilt, Lowest, Highest), 0, 0});
}

// On the stage, as far away as the avatar.
Vector3 MovePhotoCamera::PlaceUnder(Vector2 pixel) const {
    // Callers have made sure that there is a stage with an avatar.
    const auto stage = ShowModelScene::instance();
    const Rect shown = ThisNode().Rectangle().Area();
    const Vector2 place = engine::Canvas::ToLocal(ThisNode(), pixel) - shown.Low();
    const float away = stage->playercamera->WorldToViewport(stage->showrole->Position()).z;
    // The place within the area, as a share of its size, becomes a point of the camera's view. The
    // result is in the space of the avatar's parent, so it can be added to its local position.
    return stage->showrole->Parent()->PointToLocal(stage->playercamera->ViewportToWorld(
        {place.x / shown.width, place.y / shown.height, away}));
}

// A bigger avatar may go further down: to -2 at scale 1, to -4 at scale 2. Its depth stays.
static void Put(Node& role, Vector3 place) {
    role.SetLocalPosition({std::clamp(place.x, -0.5f, 0.5f),
                           std::clamp(place.y, -2 * role.LocalScale().x, 0.f),
                           role.LocalPosition().z});
}

void MovePhotoCamera::CameraMove(Vector2 from, Vector2 to) {
    if (moveAction)
        return moveAction(to - from);
    auto stage = ShowModelScene::instance();
    if (stage && stage->showrole)
        Put(*stage->showrole, stage->showrole->LocalPosition() + PlaceUnder(to) - PlaceUnder(from));
}

// What lies between the fingers stays there.
void MovePhotoCamera::CameraViewPortScale(float output) {
    if (scaleAction)
        return scaleAction(output);
    auto stage = ShowModelScene::instance();
    if (!stage || !stage->showrole)
        return;
    Node& role = *stage->showrole;
    const float before = role.LocalScale().z, size = std::clamp(before * output, 0.5f, 2.5f);
    const Vector3 still = PlaceUnder(Middle());
    role.SetLocalScale({size, size, size});
    // At double size, what was 0.1 from the fixed point is then 0.2 from it. Dividing the clamped
    // size, rather than using `output`, keeps the avatar from drifting once it is at a limit.
    Put(role, still + (role.LocalPosition() - still) * (size / before));
}

} // namespace VantaClient
