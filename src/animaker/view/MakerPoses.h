// MakerPoses: the tools over the stage: bones are moved and turned, faces made, the camera turned.
#pragma once

#include "animaker/stage/FaceShapesData.h"
#include "animaker/view/MakerModes.h"

namespace engine {
class Label;
class Slider;
} // namespace engine
class UIAnimationMaker;

class MakerPoses final : public Behaviour {
    DESCRIBED(MakerPoses)

    void Init(const Ref<UIAnimationMaker>& view);
    void ShowTools(); // those of the present style and keys

    // -- Bones -----------------------------------------------------------------------------------------------
    EIKPickOnButtonStyple GetEIKPickOnButtonStyple() const { return eIKPickOnButtonStyple; }
    void SetEIKPickOnButtonStyple(EIKPickOnButtonStyple style);
    void SetEIKPickOnButtonNone();
    void RotateX(float degrees);
    void RotateY(float degrees);

    // -- Faces -----------------------------------------------------------------------------------------------
    void FaceViewOpen(bool opens);
    void FaceValueChange(); // the sliders follow the time

    // -- The camera ------------------------------------------------------------------------------------------
    void ChangeCameraRoView(EAniCameraMove way); // a second time: ends it

private:
    void BoneMove();
    void RotateXBtnFun();
    void RotateYBtnFun();
    void OnFaceKind(std::size_t kind);
    void FaceShapesChange(EAniBlenderShapes first, EAniBlenderShapes second);
    void OnFace(EAniBlenderShapes shape, float value);
    void Hold(const char* panel, void (MakerPoses::*turn)(float), float speed);
    void CameraRotateX(float angle);
    void CameraRotateY(float angle);
    void CameraRotateZ(float angle);
    Ref<Node> Part(std::string_view path) const { return ThisNode().Find(path); }

    Ref<UIAnimationMaker> view_;
    EIKPickOnButtonStyple eIKPickOnButtonStyple = EIKPickOnButtonStyple::None;
    EAniCameraMove turns_ = EAniCameraMove::None;
    EAniBlenderShapes faceShapes = EAniBlenderShapes::None, faceShapes2 = EAniBlenderShapes::None;
};
