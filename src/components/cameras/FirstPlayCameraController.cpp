/*
 * Shows the world through the avatar's eyes by hanging the camera below a node of the avatar.
 * CameraInit turns the usual camera rig off and remembers where the camera hung; GiveBack restores
 * both. In between, dragging turns the avatar sideways and tilts the camera up and down, while
 * OnUpdate moves the camera and draws it towards a node to follow. With no camera taken, these
 * steps do nothing.
 */
#include "components/cameras/FirstPlayCameraController.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

#include <algorithm>
#include <cmath>

DESCRIBE(FirstPlayCameraController, ManagerBase)

static Ref<PlayerCamera> Rig() { return CameraController::GetInstance()->GetPlayerCamera(); }

void FirstPlayCameraController::CameraInit(const Ref<Node>& initnode, const Ref<Node>& follownode) {
    constexpr float eyes = 1.59f;
    // A second call while the camera is taken must not go on, or it would overwrite the place to
    // return to.
    if (mcamera || !Rig())
        return;
    Rig()->SetEnabled(false); // the usual camera would go behind the avatar
    mcamera = Rig()->GetCameraTran();
    // The parent and the local position have to be read before the camera is hung elsewhere.
    startnode = mcamera->Parent();
    startpos = mcamera->LocalPosition();
    follownode_ = follownode;
    mcamera->SetParent(initnode);
    mcamera->SetLocalAngles({});
    mcamera->SetLocalPosition({0, eyes, 0});
    Init();
}

void FirstPlayCameraController::Listen(bool on) {
    Hearing(this, on)(MessageTypes::camerahandle, &FirstPlayCameraController::OnDragView);
}

void FirstPlayCameraController::GiveBack() {
    // Emptying the reference means the camera is put back once, even though both OnClear and
    // Destroyed can lead here.
    if (auto camera = std::exchange(mcamera, nullptr)) {
        camera->SetParent(startnode);
        camera->SetLocalPosition(startpos);
    }
    if (Rig())
        Rig()->SetEnabled(true);
}
void FirstPlayCameraController::OnClear() {
    GiveBack();
    Destroy(this);
}
void FirstPlayCameraController::Destroyed() {
    if (mcamera) // the avatar has gone before the mode was ended
        GiveBack();
    DisRegEvent();
}

float FirstPlayCameraController::ClampAngle(float value, float min, float max) {
    // Brings an angle of 0 to 360 to the range around zero before limiting it: 350 becomes -10,
    // and 180 becomes -180.
    return std::clamp(value >= 180 ? value - 360 : value, min, max);
}

void FirstPlayCameraController::OnDragView(float objx, float objy) {
    constexpr float steepest = 65,
                    share = 1 / 6.f; // degrees for a pixel, however long the frames are
    if ((objx == 0 && objy == 0) || !caninput || !mcamera)
        return;
    Node& avatar = ThisNode();
    // The sideways part turns the avatar, and the camera below it turns along. 60 pixels give 10
    // degrees.
    avatar.SetLocalRotation(avatar.LocalRotation() *
                            Quaternion::FromAxis(Vector3::Up, share * objx));
    float pitch = mcamera->LocalAngles().x;
    // The limits of ±180 merely shift the angle here; the real limit follows. From 350, a drag of
    // 60 pixels gives -10 - 10 = -20.
    pitch = ClampAngle(pitch, -180, 180) - share * objy;
    mcamera->SetLocalAngles({std::clamp(pitch, -steepest, steepest), 0, 0});
}

void FirstPlayCameraController::OnUpdate() {
    if (!caninput || !mcamera)
        return;
    float time = Clock::FrameTime();
    if (canmove)
        mcamera->SetPosition(mcamera->Position() + movement * (time * 2));
    // Covers a tenfold share of the frame time: 20% of the way in 0.02 s. From 0.1 s on it is
    // capped at the whole way, so a long frame can't overshoot.
    if (follownode_)
        mcamera->SetPosition(Vector3::Lerp(
            mcamera->Position(), follownode_->Position() - followoffest, std::min(time * 10, 1.f)));
}

void FirstPlayCameraController::OnPlayerMove(float posx, float posy) {
    if (!caninput || !mcamera)
        return;
    // Height is taken out and the length restored, so a tilted avatar neither rises nor slows
    // down.
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    canmove = posx != 0;
    movement = flat(ThisNode().Right()) * posx + flat(ThisNode().Forward()) * posy;
    mcamera->SetPosition(mcamera->Position() + movement * (Clock::FrameTime() * 2));
}
