/*
 * Flies its node to a view straight down and back again, and slides it level over the ground in
 * between. The stick event stores a direction, which OnUpdate applies per frame while input is on.
 * A flight switches input off at its start and on at its end. StartChangeAxisLook saves the pose
 * that StartBackAxisLook flies to, so it has to come first.
 */
#include "building/LookDownCamera.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"

DESCRIBE(LookDownCamera, ManagerBase)

void LookDownCamera::Listen(bool on) {
    Hearing(this, on)(MessageTypes::movehandle, &LookDownCamera::OnPlayerMove);
}
void LookDownCamera::OnClear() {
    ManagerBase::OnClear();
    StopAllRoutines();
}

// -- Over the plan ----------------------------------------------------------------------------------------------------

void LookDownCamera::OnPlayerMove(float x, float y) {
    auto level = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    // Up() is the way to the top of the screen when the camera looks down. Flattened and
    // normalised, both directions keep their full speed under a tilt.
    movement = level(ThisNode().Right()) * x + level(ThisNode().Up()) * y;
}

void LookDownCamera::OnUpdate() {
    if (caninput)
        ThisNode().SetPosition(ThisNode().Position() + movement * (Clock::FrameTime() * 2));
}

// -- There and back ----------------------------------------------------------------------------------------------------

void LookDownCamera::StartChangeAxisLook(Vector3 target, float duration, const Callback<>& cb) {
    initialPosition = ThisNode().Position();
    initialRotation = ThisNode().Rotation();
    // Snaps to the stronger ground axis: forward (0.3, -0.5, -0.8) gives (0, 0, -1).
    Vector3 ahead = ThisNode().Forward(); // stays up on the screen, but walls stand straight there
    if (std::abs(ahead.x) > std::abs(ahead.z))
        ahead = {std::copysign(1.f, ahead.x), 0, 0};
    else
        ahead = {0, 0, std::copysign(1.f, ahead.z)};
    StartRoutine(Fly(target, Quaternion::LookAlong(Vector3::Down, ahead), duration, cb));
}

void LookDownCamera::StartBackAxisLook(float duration, const Callback<>& cb) {
    StartRoutine(Fly(initialPosition, initialRotation, duration, cb));
}

// Around the middle of the world, not through it.
static Vector3 Swing(Vector3 a, Vector3 b, float t) {
    float longA = a.Length(), longB = b.Length();
    if (longA < 0.01f || longB < 0.01f)
        return Vector3::Lerp(a, b, t);
    Quaternion turn = Quaternion::Slerp({}, Quaternion::FromTo(a, b), t);
    // Turns the direction and blends the length apart: from (4, 0, 0) to (0, 0, 2), halfway is 3
    // long at 45 degrees.
    return turn * (a / longA) * (longA + (longB - longA) * t);
}

Routine LookDownCamera::Fly(Vector3 position, Quaternion rotation, float duration, Callback<> cb) {
    caninput = false;
    Vector3 from = ThisNode().Position();
    Quaternion way = ThisNode().Rotation();
    for (float time = 0; time <= duration; time += Clock::FrameTime()) {
        ThisNode().SetRotation(Quaternion::Slerp(way, rotation, time / duration));
        ThisNode().SetPosition(Swing(from, position, time / duration));
        co_await NextFrame();
    }
    // The loop ends short of the goal: with a duration of 1 and frames of 0.3 its last share is
    // 0.9. These two lines set the exact pose.
    ThisNode().SetRotation(rotation);
    ThisNode().SetPosition(position);
    caninput = true;
    cb();
}
