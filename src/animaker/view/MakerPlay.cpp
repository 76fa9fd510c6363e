/*
 * Switches between the editor and a bare view in which the show plays, and stretches the show's
 * length in steps. PlayBtnFun_New hides the editor on a first start and hands it BackFromPlay as
 * the return button's action. BackFromPlay undoes that setup, whether the user leaves by the back,
 * save or return button. In between, StopPlayBtnFun only halts the stage, so the view stays open
 * and can play on.
 */
#include "animaker/view/MakerPlay.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/UIAnimationMaker.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/ui/Label.h"

DESCRIBE(MakerPlay, Behaviour)

void MakerPlay::Init(const Ref<UIAnimationMaker>& view) {
    view_ = view;
    auto tap = [this](const char* path, const std::function<void()>& action) {
        ThisNode().Find(path)->Get<engine::Button>()->clicked.Add({this, action});
    };
    tap("PlayBtn", [this] { PlayBtnFun_New(); });
    tap("StopBtn", [this] { StopPlayBtnFun(); });
    tap("BackBtn", [this] { BackFromPlay(false); });
    tap("AniSpeed/Left", [this] { AniSpeedAdd(false); });
    tap("AniSpeed/Right", [this] { AniSpeedAdd(true); });
    tap("AniSpeed/SaveBtn", [this] { BackFromPlay(true); });
}

void MakerPlay::PlayBtnFun_New() {
    const auto& stage = view_->Stage();
    // The node's own state tells a start from a resume. Coming from the editor it is off and the
    // setup below runs; after a stop it is still on, so the stage gets false and the setup is not
    // done twice.
    const bool begins = !ThisNode().IsSwitchedOn();
    if (begins) {
        view_->SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::None);
        stage->AllCharacterCopyAniMgr(true);
        view_->ShowEditor(false);
        view_->ShowTop(false);
        if (stage->aniManager)
            stage->aniManager->DisAppear();
        ThisNode().SetActive(true);
    }
    stage->PlayKey_New(true, begins);
    PlayOrStopFun(true);
    view_->SetReturnBtnFun({this, [this] { BackFromPlay(false); }});
}

void MakerPlay::StopPlayBtnFun() {
    view_->Stage()->PlayKey_New(false, true);
    PlayOrStopFun(false);
}

void MakerPlay::PlayOrStopFun(bool isPlay) {
    ThisNode().Find("StopBtn")->SetActive(isPlay);
    ThisNode().Find("PlayBtn")->SetActive(!isPlay);
}

void MakerPlay::ProgressViewChange(float part) {
    ThisNode().Find("ProgressView")->Get<engine::Progress>()->SetValueAtOnce(part);
}

void MakerPlay::ShowSpeed() {
    ThisNode().Find("AniSpeed/Speed")->Get<engine::Label>()->SetText(ToText(nowAniSpeed) + "%");
}

void MakerPlay::AniSpeedAdd(bool longer) {
    constexpr int Step = 50, Most = 500;
    // The percentage is of the length, so more means slower. From 100 one step gives 150; 50 down
    // gives 0 and 500 up gives 550, and both are refused, though playback has been stopped by
    // then.
    const int percent = nowAniSpeed + (longer ? Step : -Step);
    StopPlayBtnFun();
    if (percent <= 0 || percent > Most)
        return;
    nowAniSpeed = percent;
    ShowSpeed();
    view_->Stage()->AllCharacterSpeed(float(percent));
    // Show and bar both go back to the start, so that they agree once the length has changed.
    view_->Stage()->KeyMove(0);
    ProgressViewChange(0);
}

void MakerPlay::BackFromPlay(bool save) {
    const auto& stage = view_->Stage();
    StopPlayBtnFun();
    // The count starts afresh even after saving: a show kept at 150 percent is 100 percent the
    // next time.
    nowAniSpeed = 100;
    ShowSpeed();
    if (save)
        stage->AllCharacterCopyAniMgr(false);
    else
        stage->AllCharacterReleaseAniMgr();
    ThisNode().SetActive(false);
    view_->SetReturnBtnFun({});
    view_->ShowTop(true);
    view_->ShowEditor(true);
    if (view_->KeyChoose() != EUIAniKeyChoose::Camera) {
        stage->camera->AniCameraOpen();
        if (stage->aniManager)
            stage->aniManager->Appear();
        stage->InitCameraToAniMgr();
    }
    view_->ChangeEUIAnimationMakerStyple(EUIAnimationMakerStyple::Senior);
}
