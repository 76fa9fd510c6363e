/*
 * Turns a camera around its own node at a fixed distance and moves that node over the ground. The
 * pose is held as two angles in degrees and a distance, first read from where the camera stands.
 * Drags change the angles and the stick is stored; LateFrame then places the camera and moves the
 * node. While input is off, events and frames change nothing.
 */
#include "building/ThridPlayerCameraController.h"

#include "building/BuildingManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"

DESCRIBE(ThridPlayerCameraController, ManagerBase)

using Self = ThridPlayerCameraController;

constexpr float Degrees = 180 / std::numbers::pi_v<float>;

static Node& CameraNode() { return CameraController::GetInstance()->GetCamera()->ThisNode(); }

void ThridPlayerCameraController::OnInit() {
    ManagerBase::OnInit();
    CountOffest();
    StartRotate();
}

void ThridPlayerCameraController::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::BeginDragView, &Self::StartRotate);
    change(MoxEventType::EndDragView, &Self::OnEndDragView);
    change(MessageTypes::camerahandle, &Self::OnDragView);
    change(MessageTypes::movehandle, &Self::OnPlayerMove);
    change(MoxEventType::ThridCameraFocusOn, &Self::OnThridCameraFocusOn);
}

void ThridPlayerCameraController::SetEnable(bool enable) {
    caninput = enable;
    // Both are cleared, so a stick held during the switch doesn't go on moving the view
    // afterwards.
    dragdir = stick_ = {};
}

// -- Around the point ------------------------------------------------------------------------------------------------

void ThridPlayerCameraController::CountOffest() {
    Vector3 offset = CameraNode().Position() - ThisNode().Position();
    // The lower bound keeps the division below valid when the camera sits on the point itself.
    m_distance = std::max(offset.Length(), 0.1f);
    // An offset of (0, 3, -4) gives distance 5, heading 0 and a height of about 36.9 degrees.
    angles_ = Vector2(std::atan2(offset.x, -offset.z), std::asin(offset.y / m_distance)) * Degrees;
}

// From above the floor, also when what lies there is looked at.
void ThridPlayerCameraController::LookAtCentre() {
    constexpr float above = 0.3f;
    const float floor = ThisNode().GetAbove<BuildingManager>()->FloorLevel();
    // This is the sine of the lowest angle that keeps the camera 0.3 above the floor. For a point
    // on the floor at distance 5 it is 0.06, about 3.4 degrees, which then overrules MIN_ANGLE_Y.
    // The clamp keeps asin defined and stops the lift at about 78.5 degrees.
    const float lowest = (floor + above - ThisNode().Position().y) / m_distance;
    angles_.y = std::max(angles_.y, std::asin(std::clamp(lowest, -1.f, 0.98f)) * Degrees);
    Quaternion way = Quaternion::FromAngles({angles_.y, -angles_.x, 0});
    // Mirrors CountOffest: heading 0 puts the camera on the negative z side of the point.
    CameraNode().SetPosition(ThisNode().Position() - way * Vector3::Forward * m_distance);
    CameraNode().SetRotation(way);
}

void ThridPlayerCameraController::StartRotate() {
    if (!caninput)
        return;
    began_ = angles_;
    LookAtCentre();
}

void ThridPlayerCameraController::EndRotate(bool reset) {
    if (reset)
        angles_ = began_;
    dragdir = {};
}

// As fast for a slow finger as for a quick one.
void ThridPlayerCameraController::OnDragView(float x, float y) {
    if (!caninput)
        return;
    // Only the direction of the drag counts: an event in a frame of 0.02 seconds turns by 2
    // degrees. The value stays set until EndRotate, and tells LateFrame to place the camera.
    dragdir = Vector2(-x, -y).Normalised() * (Clock::FrameTime() * 100);
    angles_.x += dragdir.x;
    angles_.y = std::clamp(angles_.y + dragdir.y, MIN_ANGLE_Y, MAX_ANGLE_Y);
}

// -- Over the ground ---------------------------------------------------------------------------------------------------

void ThridPlayerCameraController::OnPlayerMove(float x, float y) {
    if (caninput)
        stick_ = {x, y};
}

void ThridPlayerCameraController::OnThridCameraFocusOn(const Ref<Node>& target) {
    if (!caninput || !target)
        return;
    ThisNode().SetPosition(target->Position());
    LookAtCentre();
}

void ThridPlayerCameraController::LateFrame() {
    if (!caninput)
        return;
    if (stick_ != Vector2::Zero) {
        auto level = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
        Vector3 way =
            level(CameraNode().Right()) * stick_.x + level(CameraNode().Forward()) * stick_.y;
        ThisNode().SetPosition(ThisNode().Position() + way * (Clock::FrameTime() * 2.65f));
    }
    if (dragdir != Vector2::Zero)
        LookAtCentre();
}
