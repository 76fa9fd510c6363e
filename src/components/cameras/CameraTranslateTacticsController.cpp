/*
 * Moves the camera node while a thing has its own view. StartInit puts a marker below the avatar
 * and places the camera by it; LateFrame then follows the avatar and may swing back to the
 * marker's direction. Input from a finger turns the camera around the avatar, and input from the
 * stick ends the view. Nearly everything depends on m_component, which stays empty if there was no
 * avatar at the start.
 */
#include "components/cameras/CameraTranslateTacticsController.h"

#include "components/cameras/CameraTranslateTacticsComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"

DESCRIBE(CameraTranslateTacticsController, Behaviour)

using M = MessageTypes;
enum Mode { FliesIn = 1, TurnsLater };

static Ref<Node> Avatar() {
    auto player = OwnPlayer();
    return player ? &player->ThisNode() : nullptr;
}

void CameraTranslateTacticsController::Created() {
    Watcher::On(M::camerahandle, {this, &CameraTranslateTacticsController::SetInputRotate});
    Watcher::On(M::movehandle, {this, &CameraTranslateTacticsController::SetMoveInput});
}
// The marker hangs below the avatar and not below the camera, so it would stay behind if it
// weren't destroyed here. A running flight has to be stopped as well, as the camera node lives on.
void CameraTranslateTacticsController::Destroyed() {
    engine::KillTweens(&ThisNode());
    Destroy(roleTrans);
}

void CameraTranslateTacticsController::StartInit(
    const Ref<CameraTranslateTacticsComponent>& component) {
    auto avatar = Avatar();
    if (!avatar)
        return;
    m_component = component;
    const auto& data = *component->data;
    roleTrans = Create<Node>("roledata", avatar);
    roleTrans->SetLocalPosition(data.offsetPositoin);
    // The roll is dropped, so the picture stays level with an upright avatar.
    roleTrans->SetLocalAngles({data.offsetrotate.x, data.offsetrotate.y, 0});
    // The way from the avatar to the marker, in the marker's own axes. With position (0, 2, -3)
    // and angles (0, 180, 0) it is (0, 2, 3). Turned by the camera's rotation it gives the
    // camera's place again.
    offset = roleTrans->Rotation().Inverse() * (roleTrans->Position() - avatar->Position());
    // While the avatar sits down it still turns, so its seat gives the direction.
    const auto set = OwnPlayerSet();
    const Node& faces = set && set->seat && avatar->Parent() ? *avatar->Parent() : *avatar;
    ThisNode().SetRotation(faces.Rotation() * roleTrans->LocalRotation());
    // Uses the rotation set just above, so the two calls can't change places.
    ThisNode().SetPosition(faces.Position() + ThisNode().Rotation() * offset);
    if (data.tacticsMode == FliesIn && data.isCameraFiltration) {
        engine::MoveTo(&ThisNode(), avatar->Position(), data.cameraFiltrationTime);
        engine::TurnTo(&ThisNode(), avatar->Rotation(), data.cameraFiltrationTime);
    }
}

void CameraTranslateTacticsController::End() {
    // Clearing the reference first keeps a second End from reaching the component, whose Stop
    // destroys this controller.
    if (auto component = std::exchange(m_component, {}))
        component->RemoveIconClick();
}

void CameraTranslateTacticsController::LateFrame() {
    if (!m_component || !m_component->HasCamera() || !Avatar())
        return;
    const auto& data = *m_component->data;
    float time = Clock::FrameTime();
    starttime -= time;
    // A timed flight is left to its tweens, which following would disturb. In the other cases the
    // camera rests until the start time has run out.
    if ((data.tacticsMode == FliesIn && data.isCameraFiltration) || starttime >= 0)
        return;
    returnabilityDelayTime -= time;
    turnTime -= time;
    if (!isHeld_ && data.isAutoReturnability && returnabilityDelayTime < 0)
        CameraRotateFollow(time);
    // The exponential makes the pace independent of the frame rate. With a value of 2, a frame of
    // 0.1 s covers 18% of the way, and two frames of 0.05 s cover the same together. Negative
    // values count as 0, which means no movement.
    CameraMoveFollow(1 - std::exp(-std::max(data.moveFollowLerp, 0.f) * time));
}

void CameraTranslateTacticsController::CameraRotateFollow(float time) {
    float part = 1 - std::exp(-std::max(m_component->data->returnabilitySpeed, 0.f) * time);
    ThisNode().SetRotation(Quaternion::Slerp(ThisNode().Rotation(), roleTrans->Rotation(), part));
}
void CameraTranslateTacticsController::CameraMoveFollow(float part) {
    // The place depends on the camera's present rotation, so after a turn by finger it circles the
    // avatar instead of going back to the marker.
    Vector3 place = Avatar()->Position() + ThisNode().Rotation() * offset;
    ThisNode().SetPosition(engine::Mix(ThisNode().Position(), place, part));
}

void CameraTranslateTacticsController::SetInputRotate(const float& x, const float& y) {
    if (!m_component || !Avatar())
        return;
    const auto& data = *m_component->data;
    // Zero on both axes means the finger has let go. The waiting times start at that change and
    // not at each further zero, or they would never run out.
    bool wasHeld = std::exchange(isHeld_, x != 0 || y != 0);
    if (!isHeld_) {
        if (wasHeld) {
            returnabilityDelayTime = data.returnabilityDelayTime;
            turnTime = data.cameraTurnDelayTime;
        }
        return;
    }
    if (!m_component->HasCamera() || (data.tacticsMode == TurnsLater && turnTime > 0))
        return;
    constexpr float Steepest = 85;
    float turn = data.cameraTurnSpeed * Clock::FrameTime();
    Vector3 angles = ThisNode().Angles();
    // Angles may come as 0 to 360. 350 becomes -10 here; unchanged, it would be clamped to 85 and
    // the view would jump.
    float pitch = std::remainder(angles.x, 360.f) - turn * y;
    ThisNode().SetAngles({std::clamp(pitch, -Steepest, Steepest), angles.y + turn * x, 0});
    // Going the whole way at once keeps the avatar at the same spot in the picture while the view
    // turns.
    CameraMoveFollow(1);
}

// Moving the stick ends the view, except for who sits.
void CameraTranslateTacticsController::SetMoveInput(const float&, const float&) {
    auto set = OwnPlayerSet();
    if (m_component && !(set && set->seat))
        m_component->RemoveIconClick();
}
