/*
 * Turns presses on the tool buttons into a current mode and passes the resulting turns and face
 * values on to the avatar, the stage or the view. Three choices are kept apart: the bone tool, the
 * camera axis and the pair of face shapes. Pressing a chosen tool again steps back from it, so the
 * members decide what a press means, not the toggle's own state. Toggles and sliders are then set
 * silently to match, because a reported change would come back here as another press.
 */
#include "animaker/view/MakerPoses.h"

#include "animaker/stage/AniRoBtn.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"

DESCRIBE(MakerPoses, Behaviour)

using engine::Button, engine::Slider, engine::Toggle;

// Each name serves twice: as the toggle under CameraStyple and, with "Btn" added, as the panel
// under RotateCamera. ChangeCameraRoView relies on both being there.
constexpr std::pair<const char*, EAniCameraMove> CameraTools[] = {{"RotateX", EAniCameraMove::RoX},
                                                                  {"RotateY", EAniCameraMove::RoY},
                                                                  {"RotateZ", EAniCameraMove::RoZ}};

struct FaceKind {
    const char* button;
    EAniBlenderShapes first, second;
};
// The row number is what OnFaceKind receives, and row 0 is the one shown on opening. The first
// shape goes to the upper names FaceStyple, the second to FaceStyple2. The first also identifies
// the row, so no two rows may share it.
constexpr FaceKind FaceKinds[] = {
    {"MeiMaoBtn", EAniBlenderShapes::MEIMAOQINGXIE_E, EAniBlenderShapes::MEIMAOQINGXIE_Q},
    {"EyeBtn", EAniBlenderShapes::ZUOYANKAIHE, EAniBlenderShapes::YOUYANKAIHE},
    {"MouseBtn", EAniBlenderShapes::ZUI_O, EAniBlenderShapes::ZUI_A}};

void MakerPoses::Init(const Ref<UIAnimationMaker>& view) {
    view_ = view;
    auto tap = [this](const std::string& path, void (MakerPoses::*action)()) {
        // The new state of the toggle is ignored: the action works out the next mode from
        // eIKPickOnButtonStyple and then sets the toggles itself.
        Part(path)->Get<Toggle>()->changed.Add({this, [this, action](bool) { (this->*action)(); }});
    };
    tap("Tools/Turning/BodyStyple/Move", &MakerPoses::BoneMove);
    tap("Tools/Turning/BodyStyple/RotateX", &MakerPoses::RotateXBtnFun);
    tap("Tools/Turning/BodyStyple/RotateY", &MakerPoses::RotateYBtnFun);
    for (const auto& [tool, way] : CameraTools)
        Part("Tools/Turning/CameraStyple/" + std::string(tool))
            ->Get<Toggle>()
            ->changed.Add({this, [this, way](bool) { ChangeCameraRoView(way); }});
    constexpr float Bones = 15, Camera = 30; // degrees a second
    Hold("RotateBone/RotateX", &MakerPoses::RotateX, Bones);
    Hold("RotateBone/RotateY", &MakerPoses::RotateY, Bones);
    Hold("RotateCamera/RotateXBtn", &MakerPoses::CameraRotateX, Camera);
    Hold("RotateCamera/RotateYBtn", &MakerPoses::CameraRotateZ, Camera);
    Hold("RotateCamera/RotateZBtn", &MakerPoses::CameraRotateY, Camera);

    Part("Tools/ChooseView/Face")->Get<Button>()->clicked.Add({this, [this] {
                                                                   FaceViewOpen(true);
                                                               }});
    Part("FaceView/Kinds/FaceBackBtn")->Get<Button>()->clicked.Add({this, [this] {
                                                                        FaceViewOpen(false);
                                                                    }});
    for (std::size_t i = 0; i < std::size(FaceKinds); ++i)
        Part("FaceView/Kinds/" + std::string(FaceKinds[i].button))
            ->Get<Toggle>()
            ->changed.Add({this, [this, i](bool) { OnFaceKind(i); }});
    // The shape is read when the slider moves, not here, so the same two sliders serve whichever
    // kind is chosen.
    Part("FaceView/FaceScrollView/FaceStyple")
        ->Get<Slider>()
        ->changed.Add({this, [this](float value) { OnFace(faceShapes, value); }});
    Part("FaceView/FaceScrollView/FaceStyple2")
        ->Get<Slider>()
        ->changed.Add({this, [this](float value) { OnFace(faceShapes2, value); }});
    // Called directly rather than through SetEIKPickOnButtonStyple, so the stage is not told
    // anything during setup.
    SetEIKPickOnButtonNone();
    ShowTools();
}

void MakerPoses::Hold(const char* panel, void (MakerPoses::*turn)(float), float speed) {
    // Each call turns by speed times frame time, which keeps the speed independent of the frame
    // rate. At 15 degrees a second, a frame of 0.02 s gives 0.3 degrees on the left and -0.3 on
    // the right.
    for (const auto& [side, way] : {std::pair("left", 1.0f), std::pair("right", -1.0f)})
        Part("Tools/Turning/" + std::string(panel))
            ->Find(side)
            ->Get<AniRoBtn>()
            ->Init({this, [=, this] { (this->*turn)(way * speed * Clock::FrameTime()); }});
}

void MakerPoses::ShowTools() {
    const bool isCamera = view_->KeyChoose() == EUIAniKeyChoose::Camera;
    const bool isSimple = view_->Style() == EUIAnimationMakerStyple::Simple;
    Part("Tools/ChooseView/ReadClip")->SetActive(isSimple && !isCamera);
    Part("Tools/ChooseView/Face")->SetActive(!isSimple && !isCamera);
    Part("Tools/ChooseView/CharToCamera")->SetActive(!isCamera);
    Part("Tools/ChooseView/CameraToChar")->SetActive(isCamera);
    Part("Tools/Turning/CameraStyple")->SetActive(isCamera);
    turns_ = EAniCameraMove::None;
    // None ends in None whatever was chosen before, so this switches the three camera toggles off
    // and hides their panels.
    ChangeCameraRoView(EAniCameraMove::None);
}

// -- Bones ---------------------------------------------------------------------------------------------------------

void MakerPoses::SetEIKPickOnButtonNone() {
    eIKPickOnButtonStyple = EIKPickOnButtonStyple::None;
    for (const char* part : {"MovePic", "Tools/Turning/RotateBone/RotateX",
                             "Tools/Turning/RotateBone/RotateY", "Tools/Turning/BodyStyple"})
        Part(part)->SetActive(false);
}

void MakerPoses::SetEIKPickOnButtonStyple(EIKPickOnButtonStyple style) {
    using enum EIKPickOnButtonStyple;
    // Stored before the stage is told, because the stage may set None in its turn; stored
    // afterwards, the new style would overwrite that.
    eIKPickOnButtonStyple = style;
    // These two are only remembered: the stage is not told, and the buttons stay as they were.
    if (style == Choose || style == Play)
        return;
    if (view_->Stage()) // without a chosen bone this sets None
        view_->Stage()->MoveBoneChange(style == Move, style == None);
    // Asks the member, not the argument: with Move wanted but no bone chosen, the call above has
    // made it None, and the move tools must not be shown.
    if (eIKPickOnButtonStyple == None)
        return SetEIKPickOnButtonNone();
    Part("MovePic")->SetActive(style == Move);
    Part("Tools/Turning/BodyStyple")->SetActive(true);
    Part("Tools/Turning/RotateBone/RotateX")->SetActive(style == RotateX);
    Part("Tools/Turning/RotateBone/RotateY")->SetActive(style == RotateY);
    for (const auto& [tool, kind] :
         {std::pair("Move", Move), std::pair("RotateX", RotateX), std::pair("RotateY", RotateY)})
        Part("Tools/Turning/BodyStyple/" + std::string(tool))
            ->Get<Toggle>()
            ->SetOnSilently(kind == style);
}

// Each tool leads back to moving, and that one to none.
void MakerPoses::BoneMove() {
    using enum EIKPickOnButtonStyple;
    SetEIKPickOnButtonStyple(eIKPickOnButtonStyple == Move ? None : Move);
}
void MakerPoses::RotateXBtnFun() {
    using enum EIKPickOnButtonStyple;
    SetEIKPickOnButtonStyple(eIKPickOnButtonStyple == EIKPickOnButtonStyple::RotateX
                                 ? Move
                                 : EIKPickOnButtonStyple::RotateX);
}
void MakerPoses::RotateYBtnFun() {
    using enum EIKPickOnButtonStyple;
    SetEIKPickOnButtonStyple(eIKPickOnButtonStyple == EIKPickOnButtonStyple::RotateY
                                 ? Move
                                 : EIKPickOnButtonStyple::RotateY);
}

void MakerPoses::RotateX(float degrees) {
    // Without an avatar the turn is dropped, so the buttons may be held at any time.
    if (auto avatar = view_->Avatar())
        avatar->RoBoneX(degrees);
}
void MakerPoses::RotateY(float degrees) {
    if (auto avatar = view_->Avatar())
        avatar->RoBoneY(degrees);
}

// -- Faces ---------------------------------------------------------------------------------------------------------

static const char* FaceText(EAniBlenderShapes shape) {
    // The texts are keys for Translated. Of the shapes in FaceKinds only ZUI_O falls to the
    // default; a new shape there needs a case of its own, or it gets that text.
    switch (shape) {
    case EAniBlenderShapes::ZUOYANKAIHE: return "左眼开合";
    case EAniBlenderShapes::YOUYANKAIHE: return "右眼开合";
    case EAniBlenderShapes::MEIMAOQINGXIE_Q: return "眉毛倾斜左";
    case EAniBlenderShapes::MEIMAOQINGXIE_E: return "眉毛倾斜右";
    case EAniBlenderShapes::ZUI_A: return "张嘴变大";
    default: return "张嘴变o";
    }
}

void MakerPoses::FaceViewOpen(bool opens) {
    // Only opening needs an avatar. Closing goes through without one, so the user cannot be stuck
    // in the face view after the avatar has gone.
    if (opens && !view_->HasAvatar())
        return;
    if (opens)
        SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::None);
    Part("FaceView")->SetActive(opens);
    Part("Tools")->SetActive(!opens);
    // Cleared on opening too: if row 0 were still chosen, OnFaceKind(0) below would take it for a
    // second press and close the sliders.
    FaceShapesChange(EAniBlenderShapes::None, EAniBlenderShapes::None);
    if (opens)
        OnFaceKind(0);
}

void MakerPoses::OnFaceKind(std::size_t kind) {
    const auto& [button, first, second] = FaceKinds[kind];
    // A second press on the kind in use puts it away: EyeBtn once shows the sliders for both eyes,
    // EyeBtn again hides them.
    if (first == faceShapes)
        FaceShapesChange(EAniBlenderShapes::None, EAniBlenderShapes::None);
    else
        FaceShapesChange(first, second);
}

void MakerPoses::FaceShapesChange(EAniBlenderShapes first, EAniBlenderShapes second) {
    faceShapes = first;
    faceShapes2 = second;
    // At most one row matches, and with None no row does, so all the kinds go off.
    for (const auto& [button, shape, other] : FaceKinds)
        Part("FaceView/Kinds/" + std::string(button))->Get<Toggle>()->SetOnSilently(shape == first);
    auto sliders = Part("FaceView/FaceScrollView");
    sliders->SetActive(first != EAniBlenderShapes::None);
    if (first == EAniBlenderShapes::None)
        return;
    for (const auto& [slider, shape] :
         {std::pair("FaceStyple/Name", first), std::pair("FaceStyple2/Name", second)})
        sliders->Find(slider)->Get<engine::Label>()->SetText(Translated(FaceText(shape)));
    // The sliders still stand where the former kind left them, so they are fetched anew for the
    // present time.
    FaceValueChange();
}

void MakerPoses::FaceValueChange() {
    auto avatar = view_->Avatar();
    if (!avatar || faceShapes == EAniBlenderShapes::None)
        return;
    // Face values are divided by 100 for the sliders: 40 stands at 0.4. They are set silently, or
    // OnFace would send the value to the stage as if the user had moved the slider.
    const FaceShapesData face = avatar->GetFaceDate(view_->NowTime());
    for (const auto& [slider, shape] :
         {std::pair("FaceStyple", faceShapes), std::pair("FaceStyple2", faceShapes2)})
        Part("FaceView/FaceScrollView")
            ->Find(slider)
            ->Get<Slider>()
            ->SetValueSilently(face.GetFaceShapesValue(shape) / 100);
}

void MakerPoses::OnFace(EAniBlenderShapes shape, float value) {
    const auto& stage = view_->Stage();
    // The avatar is asked for first, and the stage is only read once there is one. During play the
    // sliders change nothing.
    if (!view_->Avatar() || shape == EAniBlenderShapes::None ||
        stage->eIKPickOnButtonStyple == EIKPickOnButtonStyple::Play)
        return;
    stage->FaceChange(shape, value);
    view_->RefeshKey();
}

// -- The camera ----------------------------------------------------------------------------------------------------

void MakerPoses::ChangeCameraRoView(EAniCameraMove way) {
    // With RoX chosen, RoX again gives None, while RoY moves straight on to RoY. The loop then
    // shows just the panel of that axis, or none.
    turns_ = way == turns_ ? EAniCameraMove::None : way;
    for (const auto& [tool, own] : CameraTools) {
        Part("Tools/Turning/CameraStyple/" + std::string(tool))
            ->Get<Toggle>()
            ->SetOnSilently(own == turns_);
        Part("Tools/Turning/RotateCamera/" + std::string(tool) + "Btn")->SetActive(own == turns_);
    }
}

void MakerPoses::CameraRotateX(float angle) { view_->CameraRotateX(angle); }
void MakerPoses::CameraRotateY(float angle) { view_->CameraRotateY(angle); }
void MakerPoses::CameraRotateZ(float angle) { view_->CameraRotateZ(angle); }
