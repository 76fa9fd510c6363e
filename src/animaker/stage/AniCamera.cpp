/*
 * Moves an unseen guide node by the fingers and lets this behaviour's own node glide after it. One
 * finger turns the guide round the middle point, two fingers bring it nearer or farther, and
 * PerFrame then takes the node a part of the way to the guide's place and rotation. The middle is
 * the target plus an offset, or a fixed point when there is no target.
 */
#include "animaker/stage/AniCamera.h"

#include "engine/input/Pointers.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

DESCRIBE(AniCamera, Behaviour)

void AniCamera::Created() {
    mCamera = Create<Node>("AniCamera", Node::FindInWorld("AniMaker"));
    mCamera->SetLocalAngles({0, 180, 0});
    mCamera->SetPosition({0, 0, 4});
}
void AniCamera::Destroyed() {
    // The guide hangs under the stage, not under this node, so it doesn't go with it and may be
    // gone already.
    if (mCamera)
        Destroy(mCamera);
}

Vector3 AniCamera::Middle() const { return target ? target->Position() + distarget : targetPos; }

void AniCamera::Init(const Ref<Node>& who) {
    target = who;
    mCamera->SetPosition(Middle() + Vector3(0, 0, 4));
    mCamera->LookAt(Middle());
}

void AniCamera::TargetChange(const Ref<Node>& who, Vector3 offset) {
    target = who;
    distarget = offset;
    if (!who)
        return;
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->SetCharactor(who, 0);
    mCamera->LookAt(Middle());
}

void AniCamera::Turn(Vector3 axis, float value) {
    // Keeps the pivot up to date, so that if the target goes, the guide still turns round the
    // place where it last was.
    if (target)
        targetPos = Middle();
    Quaternion turn = Quaternion::FromAxis(axis, moveSpeed * value);
    // Turning the offset from the pivot leaves the distance as it was.
    mCamera->SetPosition(targetPos + turn * (mCamera->Position() - targetPos));
    mCamera->LookAt(targetPos);
}
void AniCamera::MoveRoX(float value) { Turn(ThisNode().Up(), value); }
void AniCamera::MoveRoY(float value) { Turn(Vector3::Right, value); }

void AniCamera::Move(float x, float y) {
    Vector3 way = Vector3(x, y, 0) * moveSpeed;
    targetPos = Middle() + way;
    mCamera->SetPosition(mCamera->Position() + way);
}

void AniCamera::ScrollFun(float z) {
    // The way left before the guide is 2 from the middle. At a distance of 5 the room is 3, so a
    // step of 4 becomes 3; at 1.5 it is -0.5, which pushes the guide back out. Steps away from the
    // middle have no limit.
    float room = Vector3::Distance(mCamera->Position(), Middle()) - mixDistance;
    float step = std::min(moveSpeed * z * Clock::FrameTime(), room);
    mCamera->SetPosition(mCamera->Position() + mCamera->Forward() * step);
}

void AniCamera::TakeFingers() {
    constexpr float PinchSpeed = 0.02f, Most = 8;
    auto down = engine::Pointers::Down();
    // Forgetting the fingers makes the next touch beside the pages count as a new one.
    if (down.empty() || engine::Pointers::IsOverUi(down[0].pointer))
        return fingers_.clear();
    std::vector<Vector2> now;
    for (const auto& finger : down)
        now.push_back(finger.position);
    auto before = std::exchange(fingers_, now);
    float apart = now.size() == 2 ? Vector2::Distance(now[0], now[1]) : 0;
    // When a finger comes or goes, this frame just notes the distance, so the view doesn't jump.
    if (now.size() != before.size()) {
        pinch_ = apart;
    } else if (now.size() == 1) {
        Vector2 way = engine::Pointers::Axes();
        MoveRoX(std::clamp(way.x, -Most, Most));
        MoveRoY(std::clamp(-way.y, -Most, Most));
    } else if (now.size() == 2 && now != before) {
        // Measured from where the pinch began, not from the last frame: fingers that began 200
        // apart and are now 300 apart give 100 * 0.02 = 2 for as long as they keep moving.
        ScrollFun((apart - pinch_) * PinchSpeed);
    }
}

void AniCamera::PerFrame() {
    constexpr float Part = 0.1f;
    if (fingerMove) {
        mCamera->LookAt(Middle());
        TakeFingers();
    }
    Node& eye = ThisNode();
    // A tenth of the remaining way each frame: a gap of 10 becomes 9, then 8.1.
    eye.SetPosition(Vector3::Lerp(eye.Position(), mCamera->Position(), Part));
    eye.SetRotation(Quaternion::Slerp(eye.Rotation(), mCamera->Rotation(), Part));
}
