// PlayerCamera: the rig that carries the room's camera: it follows somebody, turns and zooms by touch, and
// stays in front of walls. Features steer it by the events of MessageTypes that begin with "camera".
// Not in use yet: MLookAngle, MTiltAngle, SetStartRotate1.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class Camera;
}

class PlayerCamera final : public Behaviour {
    DESCRIBED(PlayerCamera)

    // None: nobody. Type 1, for who drives, looks ahead with that somebody.
    void SetCharactor(const Ref<Node>& charactor, int cameraType);
    const Ref<engine::Camera>& GetCamera() const { return mainCamera; }
    Ref<Node> GetCameraTran() const;
    const Ref<Node>& GetLookNode() const { return lookNode; }
    Vector3 MOffset() const { return offset; } // of the camera from the look node
    float MLookAngle() const { return lookAngle; }
    float MTiltAngle() const { return tiltAngle; }
    bool IsStopped() const { return istop; } // somebody else moves the camera

    void UpdataCameraPos(); // is there at once, after a jump
    void ReversalRotate();

    // Goes where one sees whom it follows and somebody with them, `from` there if there is room; stays near while this is held,
    // or until a finger looks around.
    std::shared_ptr<void> ShowBoth(const Ref<Node>& with, Vector3 from);

    // -- Forced turns ------------------------------------------------------------------------------------------
    void SetCameraRotate(float lookAngle, float tiltAngle);
    void GuideSetCameraRotate(float characterY, float rotateY, float rotateX); // in a second
    void HandleCameraRotate(float lookAngle);
    void SetDownLimit(float degrees) { downlimitangle = degrees; } // how far it looks up from below

    // -- Beginning anew ------------------------------------------------------------------------------------------
    void SetStartRotate(); // sees the front of who is followed
    void SetStartRotate_DDT();
    void SetStartRotate1(bool set);
    void CameraInit();
    void CameraForPTKInit();

    // -- Zoom ------------------------------------------------------------------------------------------------------
    void LimitMinCameraFieldView(bool wide);
    void SetField(float degrees); // at once, also while it zooms
    void SetPhotoCameraField(bool isin);
    void CameraSuoFang(bool listens) { scaleswitch = listens; } // to pinches

protected:
    void Created() override;
    void LateFrame() override;
    void Disabled() override; // somebody else moves the camera
    void Destroyed() override;

private:
    void Listen(bool on);
    void SetInput(float x, float y);
    void SetScale(float distance);
    void SetPinYi(Vector2 way);
    void PlayerMove(float, float) { ispingyi = false; }
    void DisHeight(float height) { disheight = height; }
    void CameraBlockEnable(bool enabled) { checkBlock = enabled; }
    void CameraForPTKPosMove(Vector3 position) { ThisNode().SetPosition(position); }
    void StopMove(bool stop);
    void CameraChangeOffset(bool restore, Vector3 change);
    void OnSetCameraHandleEnabled(bool enabled);
    void Turn(float lookAngle, float tiltAngle); // within the limits
    void Reset();
    void Zoom(float time);
    void FollowCharactor(float time);
    void LookAhead(float time);
    void HideWhoIsAround();

    Ref<Node> lookNode, mainCameraTran, charactor;
    Ref<engine::Camera> mainCamera;
    Vector3 offset, initoffset;
    Vector3 initlookNodePos, initcamerapos, initcameraRotate;
    float initcamerfield = 60, initlookNodeRotateX = 0;

    float lookAngle = 0, tiltAngle = 0;
    float uplimitangle = 50, downlimitangle = 10;
    std::optional<float> tarfield;                        // while it zooms there
    bool isLimitMinFieldOfView = false, isPhoto_ = false; // wider limits
    float disheight = 0;
    float distance_ = 1; // of the full offset that the walls leave
    bool looksAhead_ = false;
    std::weak_ptr<Ref<Node>> with_; // whom it shows beside who is followed
    Vector3 between_;               // the middle of both, from there
    double touched_ = 0;            // when the user last looked around
    Vector3 followed_;              // where that somebody was
    bool istop = true;
    bool ispingyi = false; // moved by hand
    bool scaleswitch = true;
    bool checkBlock = true;
    engine::Tween mGuideRotateTween;
};
