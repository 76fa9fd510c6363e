/*
 * Moves the one main camera in two ways: PlayerCamera follows a target under the user's fingers,
 * and AniMoveCamera takes over while the show's keys are edited. That tool's presence is itself
 * the sign of key editing. Keys are poses by time: SetCameraPosRo writes them and CameraMove
 * brings the camera to them. Editing shuts the fingers out before the tool is made, and its end
 * lets them in again and aims at the stage's middle.
 */
#include "animaker/stage/ShowCamera.h"

#include "animaker/stage/AniCamera.h"
#include "animaker/stage/AniMoveCamera.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/LookChoice.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/view/UIAnimationMaker.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

DESCRIBE(ShowCamera, Behaviour)

constexpr float ShowView = 60;        // degrees, for all shows
constexpr Vector3 Before{0, 0.4f, 4}; // where it looks at somebody from
constexpr float Middle = 0.6f;        // of them, above the ground
constexpr Vector3 Tilt{11.5f, 0, 0};  // all of somebody is in the middle
constexpr float LowerForBones = 0.3f; // the camera aims above places on the ground, not bones

void ShowCamera::Created() {
    stage_ = Get<AnimationControl>();
    mainCamera = CameraController::GetInstance()->GetCamera();
    playerCamera = CameraController::GetInstance()->GetPlayerCamera();
    playerCamera->SetStartRotate(); // a page of the hub may have turned it
    playerCamera->SetCameraRotate(180, 0);
    PlayerCameraFieldView(ShowView);
    PlayerCameraLimitView(true);
    AniCameraOpen();
}

void ShowCamera::Destroyed() {
    // The tool sits on the main camera's node, not on this one, so it would otherwise outlive this
    // component.
    if (aniMoveCamera)
        Destroy(aniMoveCamera);
    if (mainCamera)
        mainCamera->blend.reset();
}

AniRoPos ShowCamera::Pose() const {
    const Node& eye = mainCamera->ThisNode();
    return {eye.Position(), eye.Rotation()};
}

void ShowCamera::LateFrame() {
    // The reset comes before the early return, so that the shift goes away in the same frame in
    // which nothing is covered any more or a film begins.
    mainCamera->blend.reset();
    if (covered_ <= 0 || Get<ShowSaving>()->IsFilming())
        return;
    engine::Matrix4 up;
    // The picture runs from -1 to 1, so its height is 2 units and half of the hidden part is as
    // many units as the part itself. With 0.4 hidden, what is seen runs from -0.2 to 1, and its
    // middle is at 0.4.
    up.m[13] = covered_;
    mainCamera->blend = up * mainCamera->CameraToPicture();
}

// -- Following somebody --------------------------------------------------------------------------------------------

void ShowCamera::PlayerCameraLimitView(bool wide) { playerCamera->LimitMinCameraFieldView(wide); }
void ShowCamera::PlayerCameraFieldView(float degrees) { playerCamera->SetField(degrees); }
void ShowCamera::PlayerCameraDisHeight(float height) {
    Watcher::Dispatch(MessageTypes::cameratargetheight, -height);
}

void ShowCamera::PlayerCameraFollow() {
    Watcher::Dispatch(MessageTypes::movehandle, 0.0f, 0.0f);
    mainCamera->ThisNode().SetLocalAngles(Tilt);
}

void ShowCamera::PlayerCameraTarget(const Ref<Node>& target) {
    PlayerCameraFollow();
    playerCamera->SetCharactor(target ? target : stage_->Middle(), 0);
}

void ShowCamera::ChangeCameaTarget(const Ref<Node>& target) {
    if (Get<LookChoice>()->IsOpen())
        return; // this is called again after it
    PlayerCameraTarget(target);
    // A given target counts as a bone and sends -0.3, because PlayerCameraDisHeight turns the sign
    // round. The stage's middle is a place on the ground and needs no lowering.
    PlayerCameraDisHeight(target ? LowerForBones : 0);
}

void ShowCamera::CameraMoveControl(bool open) {
    held_.HoldIf(!open);
    if (const auto& view = stage_->uIAnimationMaker)
        view->LookArea()->SetActive(open);
    // A key or the editing tool may have left the camera at another rotation, so following starts
    // from the usual tilt again.
    if (open)
        mainCamera->ThisNode().SetLocalAngles(Tilt);
}
void ShowCamera::AniCameraOpen() { CameraMoveControl(true); }
void ShowCamera::AniCameraClose() { CameraMoveControl(false); }

void ShowCamera::AniCameraInit() {
    // While keys are edited the tool decides the pose, and nothing here may move the camera away
    // from it.
    if (!stage_->aniManager || IsKeying())
        return;
    ChangeCameaTarget({});
    mainCamera->ThisNode().SetPosition(stage_->Middle()->Position() + Before);
}

void ShowCamera::CameraViewChange(bool restore) {
    if (!restore) {
        // Only the first call remembers the view. If it was 45 degrees, a second call could find
        // 60 there, and the 45 would be lost.
        if (!lastfieldofVIew)
            lastfieldofVIew = mainCamera->fieldOfView;
        playerCamera->SetField(ShowView);
    } else if (auto before = std::exchange(lastfieldofVIew, {})) {
        // Taking the value out has emptied it, so restoring twice, or without a change before,
        // does nothing.
        playerCamera->SetField(*before);
    }
}

// -- The keys of the show ------------------------------------------------------------------------------------------

void ShowCamera::CameraTyple() {
    if (aniMoveCamera)
        return;
    AniCameraClose();
    if (stage_->aniManager)
        stage_->aniManager->DisAppear();
    Vector3 pivot = stage_->Middle()->Position();
    pivot.y += Middle;
    Node& eye = mainCamera->ThisNode();
    // The eye is as high as the pivot, so it looks level: with the middle at 0, 0, 0 the pivot is
    // at 0, 0.6, 0 and the eye at 0, 0.6, 4.
    eye.SetPosition(pivot + Vector3(0, 0, Before.z));
    aniMoveCamera = eye.Add<AniMoveCamera>();
    constexpr float Speed = 4;
    aniMoveCamera->InitCamera(pivot, Speed, stage_);
    // The first opening sets a key at time 0 and keeps a copy, against which HasOwnCamera tells an
    // untouched camera from a moved one. The copy stays filled, so a user who removes all keys
    // doesn't get this one back at the next opening.
    if (placedCamera_.empty() && cameraKeys.empty()) {
        cameraKeys.Set(0, Pose());
        placedCamera_ = cameraKeys;
        stage_->uIAnimationMaker->ReadData();
    }
}

bool ShowCamera::HasOwnCamera() const {
    return !cameraKeys.empty() && !cameraKeys.IsSame(placedCamera_);
}

void ShowCamera::EndCameraTyple() {
    if (!aniMoveCamera)
        return;
    Destroy(std::exchange(aniMoveCamera, nullptr));
    if (stage_->aniManager)
        stage_->aniManager->Appear();
    AniCameraOpen();
    ChangeCameaTarget({});
}

void ShowCamera::MoveKeys(Vector3 way) {
    // The loop walks a copy, because Set changes the keys while they are gone through.
    for (auto [time, pose] : AniKeys(cameraKeys))
        cameraKeys.Set(time, {pose.pos + way, pose.ro});
    const AniRoPos now = Pose();
    // The view moves by the same way as the keys, so the user sees the avatars from where they did
    // before.
    if (aniMoveCamera)
        aniMoveCamera->ChangePos({now.pos + way, now.ro});
}

void ShowCamera::SaveCameraKey() { SetCameraPosRo(Pose()); }

void ShowCamera::SetCameraPosRo(const AniRoPos& pose) {
    const int time = stage_->GetNowKey();
    // This has to be asked before Set, after which the key is there in any case. A changed pose
    // leaves the times as they are, so the page is only refreshed for a new key.
    const bool isNew = !cameraKeys.GetAniRoPos(time);
    cameraKeys.Set(time, pose);
    if (isNew) {
        stage_->uIAnimationMaker->ReadData();
        stage_->uIAnimationMaker->RefeshKey();
    }
}

void ShowCamera::CameraMove() {
    // Without a pose for the current time the camera stays where it is. While keys are edited the
    // pose goes through the tool instead of straight to the node.
    auto pose = cameraKeys.GetBoneRo(stage_->GetNowKey());
    if (!pose)
        return;
    if (aniMoveCamera)
        return aniMoveCamera->ChangePos(*pose);
    Node& eye = mainCamera->ThisNode();
    eye.SetPosition(pose->pos);
    eye.SetRotation(pose->ro);
}

void ShowCamera::CameraRotateX(float angle) {
    if (aniMoveCamera)
        aniMoveCamera->MoveRoX(angle);
}
void ShowCamera::CameraRotateY(float angle) {
    if (aniMoveCamera)
        aniMoveCamera->MoveRoY(angle);
}
void ShowCamera::CameraRotateZ(float angle) {
    if (aniMoveCamera)
        aniMoveCamera->MoveRoZ(angle);
}

// -- Not in use yet ------------------------------------------------------------------------------------------------

void ShowCamera::CameraRoX(float angle) {
    Node& eye = mainCamera->ThisNode();
    eye.SetLocalAngles(eye.LocalAngles() + Vector3(angle, 0, 0));
    SaveCameraKey();
}

void ShowCamera::GoRound(Vector3 axis, float angle) {
    if (!stage_->aniManager)
        return;
    const Vector3 middle = stage_->Middle()->Position();
    Node& eye = mainCamera->ThisNode();
    eye.SetPosition(middle + Quaternion::FromAxis(axis, angle) * (eye.Position() - middle));
}
void ShowCamera::CameraRoundX(float angle) { GoRound(Vector3::Up, angle); }
void ShowCamera::CameraRoundY(float angle) { GoRound(Vector3::Forward, angle); }

void ShowCamera::AniCameraMove(bool fingers) {
    if (auto free = mainCamera->Get<AniCamera>())
        free->SetFingetMove(fingers);
}
