/*
 * Turns the fingers on an area into steps of turning, moving and zooming. Pressing or lifting a
 * finger sets the positions from which to measure; OnDrag takes the way from there and then moves
 * them on, so an action gets just the latest step and not the whole way. isTouch says whether
 * there is anything to measure from.
 */
#include "avatar/editor/FingleScale.h"

#include "avatar/CustomManager.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"
#include "ui/widgets/PaintFingerController.h"

namespace VantaClient {

DESCRIBE(FingleScale, Behaviour)

void FingleScale::OnPointerDown(const engine::PointerEvent&) {
    const auto fingers = PaintFingerController::FingersOn(ThisNode());
    if (fingers.size() == 2)
        FollowTwo(fingers[0].position, fingers[1].position);
    else if (fingers.size() == 1)
        FollowOne(fingers[0].position);
}

void FingleScale::OnPointerUp(const engine::PointerEvent&) {
    // When one of two fingers goes, measuring starts anew at the one that stays; otherwise the
    // model would jump by the distance between them.
    if (PaintFingerController::FingersOn(ThisNode()).empty())
        Forget();
    else
        OnPointerDown({}); // goes on with the fingers that are left
}

void FingleScale::FollowOne(Vector2 finger) {
    isTouch = true;
    finger1pos = finger;
    offset = {};
}

// Two fingers that come at once don't start anything: one must have been here before.
void FingleScale::FollowTwo(Vector2 first, Vector2 second) {
    // A zero finger1pos stands for no finger: Forget leaves it so, and FollowOne fills it.
    isTouch = finger1pos != Vector2::Zero;
    if (!isTouch)
        return;
    finger1pos = first;
    finger2pos = second;
    distance = (finger1pos - finger2pos).Length();
    offset = {};
}

void FingleScale::Forget() {
    output = distance = 0;
    isTouch = false;
    finger1pos = finger2pos = offset = {};
}

void FingleScale::OnDrag(const engine::PointerEvent&) {
    const auto fingers = PaintFingerController::FingersOn(ThisNode());
    if (!isTouch || fingers.empty() || fingers.size() > 2)
        return;
    if (fingers.size() == 1) {
        offset = fingers[0].position - finger1pos;
        finger1pos = fingers[0].position;
        RoleRotate();
        SingleFingerMoveAction(offset);
        return;
    }
    Vector2 first = fingers[0].position, second = fingers[1].position;
    float apart = (first - second).Length();
    // From 200 to 220 pixels apart gives 1.1. Without an earlier distance it is 1, which leaves
    // the zoom as it is and avoids a division by zero.
    output = distance > 0 ? apart / distance : 1;
    distance = apart;
    Vector2 way1 = first - finger1pos, way2 = second - finger2pos;
    // Takes the smaller value on each axis: ways of (4, 6) and (10, 2) give (4, 2).
    offset = {std::min(way1.x, way2.x), std::min(way1.y, way2.y)};
    finger1pos = first;
    finger2pos = second;
    CameraMove();
    CameraViewPortScale();
}

void FingleScale::RoleRotate() {
    if (rotateAction)
        rotateAction(offset.x);
    else
        CustomManager::Instance()->RotateModel(offset.x, 0);
}

void FingleScale::CameraMove() {
    if (moveAction)
        return moveAction(offset);
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return;
    Vector3 place = camera->ThisNode().Position();
    // The camera goes against the fingers, so the picture follows them: 500 pixels to the right
    // take 0.1 from x, within the limits.
    place.x = std::clamp(place.x + offset.x / -5000, -0.22f, 0.22f);
    place.y = std::clamp(place.y + offset.y / -5000, -1.08f, 0.35f);
    camera->ThisNode().SetPosition(place);
}

void FingleScale::CameraViewPortScale() {
    if (scaleAction)
        return scaleAction(output);
    // Spreading narrows the view: an output of 1.1 turns 55 into 50. The test for output also
    // keeps the division from meeting zero.
    if (auto camera = CameraController::GetInstance()->GetCamera(); camera && output > 0)
        camera->fieldOfView = std::clamp(camera->fieldOfView / output, 30.0f, 70.0f);
}

} // namespace VantaClient
