// PlayerCamera: the rig that carries the room's camera: it follows somebody, turns and zooms by touch, and
// stays in front of walls. Features steer it by the events of MessageTypes that begin with "camera". Whoever moves the
// camera themselves takes it with a HeldCamera.
// Not in use yet: MLookAngle, MTiltAngle, SetStartRotate1.
#pragma once

#include "engine/scene/Tween.h"
#include "player/HeldCamera.h"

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
    const Ref<Node>& Charactor() const { return charactor; } // whom it follows
    void GoOn();                                             // after a HeldCamera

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

    // -- Beginning anew; while somebody holds the camera, the first four change nothing ----------------------------
    void SetStartRotate();     // sees the front of who is followed
    void StartBehind();        // sees what they see
    void SetStartRotate_DDT(); // their back, and the stage of the hall of shows
    void SetStartRotate1(bool set);
    void CameraInit();       // its parts stand as in its template
    void CameraForPTKInit(); // in the middle of the studio

    // -- Zoom ------------------------------------------------------------------------------------------------------
    void LimitMinCameraFieldView(bool wide);
    void SetField(float degrees); // at once, also while it zooms
    void SetPhotoCameraField(bool isin);
    void CameraSuoFang(bool listens) { scaleswitch = listens; } // to pinches

protected:
    void Created() override;
    void LateFrame() override;
    void Disabled() override;
    void Destroyed() override;

private:
    void Listen(bool on);
    void SetInput(float x, float y);
    void SetScale(float distance);
    enum class ZoomRange { Usual, Photo, Editor };
    void SetRange(ZoomRange range, bool on);
    void SetPinYi(Vector2 way);
    void PlayerMove(float, float) { isPanned_ = false; }
    void DisHeight(float height) { disheight = height; }
    void CameraBlockEnable(bool enabled) { keepsClear_ = enabled; }
    void CameraForPTKPosMove(Vector3 position) { ThisNode().SetPosition(position); }
    void StopMove(bool stop) { stopped_.HoldIf(stop); }
    void CameraChangeOffset(bool restore, Vector3 change);
    void OnSetCameraHandleEnabled(bool enabled);
    void Turn(float lookAngle, float tiltAngle); // within the limits
    struct Start;
    void Begin(const Start& start);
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
    std::optional<float> tarfield; // while it zooms there
    ZoomRange range_{};
    float disheight = 0;
    float distance_ = 1; // of the full offset that the walls leave
    bool looksAhead_ = false;
    std::weak_ptr<Ref<Node>> with_; // whom it shows beside who is followed
    Vector3 between_;               // the middle of both, from there
    double touched_ = 0;            // when the user last looked around
    Vector3 followed_;              // where that somebody was
    HeldCamera stopped_;            // by a message
    bool isPanned_ = false;         // by fingers: it stays there until the user walks
    bool scaleswitch = true;        // hears pinches
    bool keepsClear_ = true;        // of walls and heads
    engine::Tween mGuideRotateTween;
};
