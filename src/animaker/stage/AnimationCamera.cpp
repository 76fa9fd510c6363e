/*
 * Moves the one main camera in two ways: it follows the avatar or a bone through playerCamera and
 * messages, or it is placed freely by an AniMoveCamera while the show's camera is keyed.
 * CameraTyple and EndCameraTyple switch between the two, and the avatar is out of sight in
 * between. The poses of the show's camera are in cameraKeys, which SetCameraPosRo fills at nowKey
 * and CameraMove plays back.
 */
#include "animaker/stage/AniCamera.h"
#include "animaker/stage/AniMoveCamera.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/view/UIAnimationMaker.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

constexpr float ShowView = 60;        // degrees, for all shows
constexpr Vector3 Before{0, 0.4f, 4}; // where it looks at somebody from
constexpr float Middle = 0.6f;        // of them, above the ground
constexpr Vector3 Tilt{11.5f, 0, 0};  // all of somebody is in the middle
constexpr float LowerForBones = 0.3f; // the camera aims above places on the ground, not bones

// -- The camera that follows ---------------------------------------------------------------------------------------

void AnimationControl::PlayerCameraLimitView(bool wide) {
    playerCamera->LimitMinCameraFieldView(wide);
}
void AnimationControl::PlayerCameraFieldView(float degrees) { playerCamera->SetField(degrees); }
void AnimationControl::PlayerCameraDisHeight(float height) {
    // The height goes out with its sign turned, so a positive one lowers the aim.
    Watcher::Dispatch(MessageTypes::cameratargetheight, -height);
}

void AnimationControl::PlayerCameraFollow() {
    Watcher::Dispatch(MessageTypes::movehandle, 0.0f, 0.0f);
    mainCamera->ThisNode().SetLocalAngles(Tilt);
}

// Without a target it follows the avatar, and without an avatar objParent.
void AnimationControl::PlayerCameraTarget(const Ref<Node>& target) {
    PlayerCameraFollow();
    playerCamera->SetCharactor(target       ? target
                               : aniManager ? Ref<Node>(&aniManager->ThisNode())
                                            : objParent,
                               0);
}

void AnimationControl::ChangeCameaTarget(const Ref<Node>& target) {
    if (playerShowObj->IsActive())
        return; // a look is being chosen: this is called again after it
    PlayerCameraTarget(target);
    PlayerCameraDisHeight(target ? LowerForBones : 0);
}

void AnimationControl::CameraMoveControl(bool open) {
    // The message says whether to stop, hence the negation.
    Watcher::Dispatch(MessageTypes::camerastophandle, !open);
    if (open)
        mainCamera->ThisNode().SetLocalAngles(Tilt);
}
void AnimationControl::AniCameraOpen() { CameraMoveControl(true); }
void AnimationControl::AniCameraClose() { CameraMoveControl(false); }

void AnimationControl::AniCameraInit() {
    // While the camera is being keyed its place belongs to the user and must not be reset.
    if (!aniManager || IsKeyingCamera())
        return;
    ChangeCameaTarget({});
    mainCamera->ThisNode().SetPosition(aniManager->ThisNode().Position() + Before);
}

void AnimationControl::CameraViewChange(bool restore) {
    if (!restore) {
        // 0 means that nothing is stored. A second call keeps the first value: from a field of 45,
        // two calls and then a restore lead back to 45, not to ShowView.
        if (lastfieldofVIew == 0)
            lastfieldofVIew = mainCamera->fieldOfView;
        playerCamera->SetField(ShowView);
    } else if (lastfieldofVIew != 0) {
        playerCamera->SetField(std::exchange(lastfieldofVIew, 0));
    }
}

// -- The camera of the show ----------------------------------------------------------------------------------------

void AnimationControl::CameraTyple() {
    if (aniMoveCamera)
        return;
    // The following camera is stopped before the eye is placed, so that both do not steer the same
    // node.
    AniCameraClose();
    if (aniManager)
        aniManager->DisAppear();
    Vector3 pivot = (aniManager ? aniManager->ThisNode() : *objParent).Position();
    pivot.y += Middle;
    Node& eye = mainCamera->ThisNode();
    eye.SetPosition(pivot + Vector3(0, 0, Before.z));
    aniMoveCamera = eye.Add<AniMoveCamera>();
    constexpr float Speed = 4;
    aniMoveCamera->InitCamera(pivot, Speed, this);
    // The flag is set on the first call even if there are keys already, so this starting key is
    // placed once at most.
    if (!std::exchange(firstChangetoCamera, true) && cameraKeys.empty()) {
        cameraKeys.Set(0, {eye.Position(), eye.Rotation()});
        // A copy that shares its storage with cameraKeys, which is how HasOwnCamera can tell
        // whether anything has changed since.
        placedCamera_ = cameraKeys;
        uIAnimationMaker->ReadData();
    }
}

// Any later Set gives cameraKeys a vector of its own, so even the same pose keyed again counts as
// the user's own camera.
bool AnimationControl::HasOwnCamera() const {
    return !cameraKeys.empty() && !cameraKeys.IsSame(placedCamera_);
}

void AnimationControl::EndCameraTyple() {
    if (!aniMoveCamera)
        return;
    // The pointer is cleared along with it, so that CameraMove turns to the node itself again and
    // CameraTyple can start anew.
    Destroy(std::exchange(aniMoveCamera, nullptr));
    if (aniManager)
        aniManager->Appear();
    AniCameraOpen();
    ChangeCameaTarget({});
}

void AnimationControl::SaveCameraKey() {
    const Node& eye = mainCamera->ThisNode();
    SetCameraPosRo({eye.Position(), eye.Rotation()});
}

void AnimationControl::SetCameraPosRo(const AniRoPos& pose) {
    // Asked before Set, after which the key would exist in any case. The view is only refreshed
    // for a new time, not for a new pose at an old one.
    bool isNew = !cameraKeys.GetAniRoPos(nowKey);
    cameraKeys.Set(nowKey, pose);
    if (isNew) {
        uIAnimationMaker->ReadData();
        uIAnimationMaker->RefeshKey();
    }
}

void AnimationControl::RemoveCameraKey(int time) { cameraKeys.Remove(time); }

void AnimationControl::CameraMove() {
    auto pose = cameraKeys.GetBoneRo(nowKey);
    if (!pose)
        return;
    // While keying, the pose goes through AniMoveCamera and not straight to the node.
    if (aniMoveCamera)
        return aniMoveCamera->ChangePos(*pose);
    Node& eye = mainCamera->ThisNode();
    eye.SetPosition(pose->pos);
    eye.SetRotation(pose->ro);
}

// This and the next two turn the camera only while it is being keyed; otherwise they do nothing.
void AnimationControl::CameraRotateX(float angle) {
    if (aniMoveCamera)
        aniMoveCamera->MoveRoX(angle);
}
void AnimationControl::CameraRotateY(float angle) {
    if (aniMoveCamera)
        aniMoveCamera->MoveRoY(angle);
}
void AnimationControl::CameraRotateZ(float angle) {
    if (aniMoveCamera)
        aniMoveCamera->MoveRoZ(angle);
}

// Unlike the turns above, this one works on the node directly and stores a key at once.
void AnimationControl::CameraRoX(float angle) {
    mainCamera->ThisNode().SetLocalAngles(mainCamera->ThisNode().LocalAngles() +
                                          Vector3(angle, 0, 0));
    SaveCameraKey();
}

void AnimationControl::GoRound(Vector3 axis, float angle) {
    if (!aniManager)
        return;
    const Vector3 middle = aniManager->ThisNode().Position();
    Node& eye = mainCamera->ThisNode();
    // Only the place goes round, the camera's own rotation stays. A quarter turn about Up takes an
    // eye 4 in front of the avatar to 4 beside it, at the same height.
    eye.SetPosition(middle + Quaternion::FromAxis(axis, angle) * (eye.Position() - middle));
}
void AnimationControl::CameraRoundX(float angle) { GoRound(Vector3::Up, angle); }
void AnimationControl::CameraRoundY(float angle) { GoRound(Vector3::Forward, angle); }

void AnimationControl::AniCameraMove(bool fingers) {
    if (auto free = mainCamera->Get<AniCamera>())
        free->SetFingetMove(fingers);
}
