/*
 * Moves the node it stands on relative to a pivot, by direct calls or by fingers that touch no
 * button. Each frame the fingers are compared with those of the frame before, and the difference
 * becomes a pan or a zoom. Turning and zooming leave the pivot in place, while panning carries it
 * along. Moves that get past the checks for mode and zero end by asking the stage's camera for a
 * key.
 */
#include "animaker/stage/AniMoveCamera.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "engine/input/Pointers.h"

DESCRIBE(AniMoveCamera, Behaviour)

void AniMoveCamera::InitCamera(Vector3 pivot, float speed, const Ref<AnimationControl>& stage) {
    targetPos = pivot;
    moveSpeed = speed;
    animationControl = stage;
    ThisNode().LookAt(pivot);
}

void AniMoveCamera::ChangePos(const AniRoPos& pose) {
    Node& eye = ThisNode();
    // Measured before the eye moves. If it was 5 away, the new pivot lies 5 in front of the new
    // pose.
    float away = Vector3::Distance(eye.Position(), targetPos);
    eye.SetPosition(pose.pos);
    eye.SetRotation(pose.ro);
    targetPos = pose.pos + eye.Forward() * away;
}

void AniMoveCamera::Save() const {
    if (animationControl)
        animationControl->camera->SaveCameraKey();
}

// -- Moves -----------------------------------------------------------------------------------------------------

void AniMoveCamera::Turn(Vector3 axis, float value) {
    if (eAniCameraMove == EAniCameraMove::None || value == 0)
        return;
    Node& eye = ThisNode();
    Quaternion turn = Quaternion::FromAxis(axis, moveSpeed * value);
    // Offset and rotation get the same turn, so the pivot keeps its distance and its place in the
    // picture.
    eye.SetPosition(targetPos + turn * (eye.Position() - targetPos));
    eye.SetRotation(turn * eye.Rotation());
    Save();
}

void AniMoveCamera::MoveRoX(float value) { Turn(Vector3::Up, value); }
void AniMoveCamera::MoveRoY(float value) { Turn(ThisNode().Forward(), value); }
void AniMoveCamera::MoveRoZ(float value) { Turn(ThisNode().Right(), value); }

// What is seen goes along with the finger, from whichever side.
void AniMoveCamera::Move(float x, float y) {
    if (eAniCameraMove == EAniCameraMove::None || (x == 0 && y == 0))
        return;
    Node& eye = ThisNode();
    Vector3 way = (eye.Right() * x + eye.Up() * y) * -moveSpeed;
    // Pivot and eye shift by the same vector; otherwise later turns would go round a point that is
    // no longer in view.
    targetPos += way;
    eye.SetPosition(eye.Position() + way);
    Save();
}

void AniMoveCamera::ScrollFun(float z) {
    if (eAniCameraMove == EAniCameraMove::None || z == 0)
        return;
    Node& eye = ThisNode();
    float room = Vector3::Distance(eye.Position(), targetPos) - mixDistance;
    // Only the way forward is limited: 5 from the pivot leaves room for 3, while a negative `z`
    // backs off freely. If the eye is already nearer than `mixDistance`, `room` is negative and
    // even a forward move goes back.
    float step = std::min(moveSpeed * z * Clock::FrameTime(), room);
    eye.SetPosition(eye.Position() + eye.Forward() * step);
    Save();
}

// -- Fingers ---------------------------------------------------------------------------------------------------

void AniMoveCamera::PerFrame() {
    constexpr float PanSpeed = 0.4f, PinchSpeed = 0.02f;
    auto down = engine::Pointers::Down();
    std::erase_if(down, [](const auto& finger) { return bool(finger.on); }); // a button's
    if (down.empty() || animationControl->eIKPickOnButtonStyple == EIKPickOnButtonStyple::Play)
        return fingers_.clear();
    std::vector<Vector2> now;
    for (const auto& finger : down)
        now.push_back(finger.position);
    auto before = std::exchange(fingers_, now);
    float apart = now.size() == 2 ? Vector2::Distance(now[0], now[1]) : 0;
    if (now.size() != before.size()) {
        // A finger came or went, so old and new positions can't be paired. This frame moves
        // nothing and only notes where a pinch starts.
        pinch_ = apart;
    } else if (now == before) {
        return; // they only rest there
    } else if (now.size() == 1) {
        // Only the direction of the finger counts, not how far it went, so panning has a steady
        // speed.
        Vector2 way = (now[0] - before[0]).Normalised() * (PanSpeed * Clock::FrameTime());
        Move(way.x, way.y);
    } else if (now.size() == 2) {
        // Measured from the start of the pinch, not from the last frame: fingers that began 100
        // apart and are now 150 apart give 1, and more the further they spread.
        ScrollFun((apart - pinch_) * PinchSpeed);
    }
}
