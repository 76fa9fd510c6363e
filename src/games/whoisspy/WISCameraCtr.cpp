/*
 * Holds the camera in front of a player's face while a target is set and gives it back afterwards.
 * LookUserFace sets the aim and asks for the camera, LateFrame moves it once it is held, and
 * EndLook lets go.
 */
#include "games/whoisspy/WISCameraCtr.h"

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "player/CameraController.h"

DESCRIBE(WISCameraCtr, Singleton<WISCameraCtr>)

Ref<engine::Camera> WISCameraCtr::Camera() {
    if (!mCamera)
        mCamera = CameraController::GetInstance()->GetCamera();
    return mCamera;
}

void WISCameraCtr::LookUserFace(const Ref<Node>& newTarget, float newDistance, float newHeight) {
    target = newTarget;
    distance = newDistance;
    height = newHeight;
    held_.Hold();
}

void WISCameraCtr::EndLook() {
    target = nullptr;
    // EndLook is called at many turns of the game, often with nothing held; the camera is sent
    // back to its start only if it was taken.
    if (!held_.IsOn())
        return;
    held_.GiveBack();
    Watcher::Dispatch(MessageTypes::camerastartpos);
}

void WISCameraCtr::LateFrame() {
    if (!held_.HasIt() || !target || !Camera())
        return;
    Node& eye = Camera()->ThisNode();
    Vector3 face = target->Position() + Vector3::Up * height;
    Vector3 wanted = face + target->Forward() * distance;
    // A third of the way remains after 1/60 s. A frame of 1/30 s leaves 1/9, as two short ones
    // would, so the speed doesn't depend on the frame rate.
    float left = std::pow(1 / 3.f, 60 * Clock::FrameTime()); // of the way
    eye.SetPosition(wanted + (eye.Position() - wanted) * left);
    eye.LookAt(face);
}

void WISCameraCtr::OverLook(float newHeight) {
    if (!Camera())
        return;
    constexpr float Seconds = 0.5f;
    Ref<Node> eye = &Camera()->ThisNode();
    Vector3 place = eye->Position();
    engine::MoveTo(eye, {place.x, newHeight, place.z}, Seconds, engine::Ease::Linear);
    engine::TurnTo(eye, Quaternion::FromAngles({90, 0, 0}), Seconds, engine::Ease::Linear);
}
