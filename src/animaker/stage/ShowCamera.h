// ShowCamera: how one sees the maker's stage: the camera follows somebody, or stands where the show's own keys have it. It
// stands beside AnimationControl.
// Not in use yet: CameraRoX, CameraRoundX, CameraRoundY, AniCameraMove.
#pragma once

#include "animaker/stage/AniRoPos.h"
#include "player/HeldCamera.h"

namespace engine {
class Camera;
}
class AniMoveCamera;
class AnimationControl;
class PlayerCamera;

class ShowCamera final : public Behaviour {
    DESCRIBED(ShowCamera)

    const Ref<engine::Camera>& MainCamera() const { return mainCamera; }
    AniRoPos Pose() const; // as it stands now
    // The page hides that part of the picture's height, from below: its middle moves up as far.
    void SetCovered(float part) { covered_ = part; }

    // -- Following somebody ------------------------------------------------------------------------------------
    void ChangeCameaTarget(const Ref<Node>& target); // none: who is edited
    void PlayerCameraTarget(const Ref<Node>& target);
    void PlayerCameraFollow();
    void PlayerCameraDisHeight(float height);
    void PlayerCameraFieldView(float degrees);
    void PlayerCameraLimitView(bool wide);
    void AniCameraOpen(); // fingers move it
    void AniCameraClose();
    void CameraMoveControl(bool open);
    void SetIsPickOnImage(bool open) { CameraMoveControl(open); }
    void AniCameraInit();                // in front of who is edited
    void CameraViewChange(bool restore); // 60 degrees, or what it was before

    // -- The keys of the show ------------------------------------------------------------------------------------
    AniKeys cameraKeys;
    bool HasOwnCamera() const;        // that somebody has moved
    void MoveKeys(Vector3 way);       // along with the avatars
    Ref<AniMoveCamera> aniMoveCamera; // while the keys are edited
    bool IsKeying() const { return bool(aniMoveCamera); }
    void CameraTyple();                        // that begins
    void EndCameraTyple();                     // and ends
    void SaveCameraKey();                      // as it stands now
    void SetCameraPosRo(const AniRoPos& pose); // at the current time
    void RemoveCameraKey(int time) { cameraKeys.Remove(time); }
    void CameraMove(); // where it is at the current time
    void CameraRotateX(float angle);
    void CameraRotateY(float angle);
    void CameraRotateZ(float angle);

    // -- Not in use yet --------------------------------------------------------------------------------------------
    // Without such editing: nods, with a key, and goes round who is edited from where it stands.
    void CameraRoX(float angle);
    void CameraRoundX(float angle);
    void CameraRoundY(float angle);
    void AniCameraMove(bool fingers); // of an AniCamera

protected:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    void GoRound(Vector3 axis, float angle);

    Ref<AnimationControl> stage_;
    Ref<engine::Camera> mainCamera;
    Ref<PlayerCamera> playerCamera;
    HeldCamera held_;                     // while fingers don't move it
    std::optional<float> lastfieldofVIew; // before CameraViewChange
    float covered_ = 0;
    AniKeys placedCamera_; // as it stands when its tools are opened first
};
