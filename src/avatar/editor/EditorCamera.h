// EditorCamera: sees what a page of the avatar editor changes, above the sheet that may lie over the lower half of the
// picture. Fingers turn and lift who stands there, come closer and look aside.
#pragma once

#include "engine/scene/Tween.h"

namespace VantaClient {
enum class ECustomStyple;
enum class FaceType;
} // namespace VantaClient

class EditorCamera {
public:
    void Open(const Ref<Node>& stage);
    void TakeCamera(); // of the room; without it, somebody else sees who stands there
    void Close();      // the camera is as it was before
    const Ref<Node>& Place() const { return modelPos; } // of the avatar
    float Ahead() const; // its angle: the back is seen while that is dressed
    void OnAvatar();     // it has come

    // A low panel covers less of the figure.
    void ChangeCustomCamera(VantaClient::ECustomStyple type, VantaClient::FaceType faceType,
                            bool isPanelLow = false);
    bool SeesFace() const;

    struct FingerControlConfig { // what fingers may do on a page
        bool SingleFingerMove = true, SingleFingerRotate = true, DoubleFingerScale = true,
             DoubleFingerMove = true, SingleFingerClick = true;
    };
    FingerControlConfig CurFingerConfig() const { return {.SingleFingerMove = !SeesFace()}; }
    void RotateModel(float offsetx, float offsety); // by a finger that moved that far
    void ZoomCamera(float factor);                  // and by two of them
    void MoveCamera(Vector2 way);

    Ref<Node> coveredBy; // the page whose sheet lies over the lower half: the camera looks past it
    static constexpr float SheetHeight = 1262; // as in those pages' templates
    float Covered() const;                     // how much of the picture's height that is
    // Where the head is of an avatar that character creation has made.
    std::optional<float> createCameraX;

private:
    void SeeFace(VantaClient::FaceType faceType);
    float Reduction() const;
    void GlideTo(Vector3 place, float size);
    void PlaceCamera(Vector3 place); // as far as fingers may move it
    void StopTweens();

    VantaClient::ECustomStyple beforeType{};    // the page that is seen
    std::optional<VantaClient::FaceType> face_; // to be seen as soon as the avatar is there
    bool seesBack_ = false;
    Ref<Node> modelPos, modelBg; // where the avatar stands, and the sheet behind it
    float modelOffsetY = 0;
    std::vector<engine::Tween> tweens_;
    std::optional<std::pair<Vector3, Vector3>> cameraBefore_; // place and angles
};
