/*
 * Sets up the stage, moves it between rooms and steps everybody through time. nowKey is the tick
 * that shows: KeyMove sets it by hand, and Run works it out in each frame while the mode is Play;
 * both then let the avatars follow through OnlyKeyMove. Init has to come before the first avatar,
 * since Stand hands on the pad and the marks it sets. A preview keeps the camera's keys in
 * preview_, from which AllCharacterSpeed makes stretched ones and AllCharacterReleaseAniMgr
 * restores the old ones.
 */
#include "animaker/stage/AnimationControl.h"

#include "animaker/stage/AniBoneMoveChange.h"
#include "animaker/stage/AniMakerTool.h"
#include "animaker/stage/AniMoveCamera.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/stage/UnsavedShow.h"
#include "animaker/view/UIAnimationMaker.h"
#include "engine/templates/Template.h"
#include "player/CameraController.h"
#include "scene/light/SceneVolume.h"

DESCRIBE(AnimationControl, Behaviour, FIELDS(objParent, gridObj))

// -- Set-up --------------------------------------------------------------------------------------------------------

void AnimationControl::Created() {
    ThisNode().Parent()->Persist(); // rooms come and go behind it
    // PlaceOf finds a place by its index among the children, so they are made in the order of the
    // places.
    for (int i = 0; i < maxPlayerNum; ++i) {
        constexpr float Aside = 1.2f, Behind = -1.5f;
        auto place = Create<Node>(ToText(i), objParent);
        // The places form a wedge, as x and z: (0, 0), (1.2, -1.5), (-1.2, -1.5), (0.6, -3),
        // (-0.6, -3). The whole division (i + 1) / 2 gives the row: 1 for i = 1 and 2, 2 for i = 3
        // and 4.
        float x = i == 0 ? 0 : i % 2 == 1 ? Aside : -Aside;
        if (i > 2)
            x /= 2; // so that the last ones aren't right behind the ones before
        place->SetLocalPosition({x, 0, float((i + 1) / 2) * Behind});
    }
    camera = ThisNode().Add<ShowCamera>();
    saving_ = ThisNode().Add<ShowSaving>();
    ThisNode().Add<UnsavedShow>();
}

void AnimationControl::Destroyed() {
    // Must come before StopComing, which clears the list that IsWhole looks through.
    isIncomplete_ = !IsWhole(); // read by UnsavedShow, which ends after this
    StopComing();
}

void AnimationControl::Init(const Ref<Node>& pad, const Ref<Node>& marks) {
    movePic = pad;
    picPic = marks;
    // This mark stays inactive; Stand passes it to SetAniManager of each avatar.
    mark_ = engine::BuildTemplate("UI/AniMaker/BoneMark", picPic);
    mark_->SetActive(false);
}

void AnimationControl::SetParPos(const Ref<Node>& place) {
    // The flag counts for a single call and is used up even if there is no place.
    const bool isKeyedThere = std::exchange(isKeyedThere_, false);
    if (!place)
        return;
    // Has to be worked out before objParent moves, or it would be zero.
    const Vector3 way = place->Position() - objParent->Position();
    objParent->SetPosition(place->Position());
    gridObj->SetPosition(place->Position());
    // The keys go the same way as the avatars, so the camera sees them as before: if the stage
    // moves by 10 along x, so do the keys. Keys that were made for this place already fit.
    if (!isKeyedThere)
        camera->MoveKeys(way);
}

void AnimationControl::EnterScene() {
    for (const char* own : {"Set", "Light"})
        if (auto part = ThisNode().Parent()->Find(own))
            part->SetActive(false);
    // ForgetChosen below needs an aniManager.
    if (!aniManager)
        return;
    ForgetChosen();
    // While the camera is being keyed it stays as the user has set it.
    if (!camera->IsKeying()) {
        camera->ChangeCameaTarget({});
        camera->AniCameraOpen();
    }
    uIAnimationMaker->SetEIKPickOnButtonNone();
    movePic->SetActive(false);
}

void AnimationControl::ShowBareStage() {
    auto whole = ThisNode().Parent();
    for (const char* own : {"Set", "Light"})
        whole->Find(own)->SetActive(true);
    SceneVolume::GetInstance()->CreateVolume(10);
    if (isKeyedThere_) { // the keys fit a place that is lost: the saved show keeps them
        camera->cameraKeys = {};
        nowShow_id.clear();
    }
    // Comes last because it uses up isKeyedThere_. Keys made for the lost place are gone by now;
    // others move along to the stage's own place.
    SetParPos(whole);
}

void AnimationControl::OutScene() {
    camera->PlayerCameraLimitView(false);
    camera->PlayerCameraFieldView(60);
    camera->PlayerCameraDisHeight(0);
}

void AnimationControl::DestroyExtraLight() {
    if (auto light = ThisNode().Parent()->Find("ExtraLight"))
        Destroy(light);
}

void AnimationControl::Show(bool shows) {
    for (const auto& part : {objParent, gridObj, picPic, ThisNode().Parent()->Find("ExtraLight")})
        if (part)
            part->SetActive(shows);
    AniMgrTool::AniMakerTool::SceneActive(shows);
}

Vector3 AnimationControl::Place() const { return objParent->Position(); }

// -- Time ----------------------------------------------------------------------------------------------------------

void AnimationControl::KeyMove(int key) {
    if (isBoneMoving) // another finger drags a bone: that belongs to the time before
        movePic->Get<AniBoneMoveChange>()->Stop(aniManager);
    // LeftKey at tick 0 asks for -1; a negative key that gets here counts as 0.
    nowKey = std::max(key, 0);
    // Run counts from these two, so a show that is playing goes on from the new time. With the old
    // values, a move from tick 300 back to 60 would be undone in the next frame.
    from_ = nowKey;
    ran_ = 0;
    uIAnimationMaker->SetNowTime(nowKey);
    OnlyKeyMove();
    if (camera->IsKeying() && camera->aniMoveCamera->IsEnabled())
        camera->CameraMove();
    uIAnimationMaker->SetText(nowKey);
}

void AnimationControl::OnlyKeyMove() {
    for (const auto& avatar : aniManagerList) {
        avatar->BonePlay();
        avatar->SetFaceByTime(nowKey);
    }
}

void AnimationControl::LeftKey() { uIAnimationMaker->KeyMove(nowKey - 1); }
void AnimationControl::RightKey() { uIAnimationMaker->KeyMove(nowKey + 1); }

// -- Playing -------------------------------------------------------------------------------------------------------

void AnimationControl::SetMode(EIKPickOnButtonStyple mode) {
    eIKPickOnButtonStyple = mode;
    gridObj->SetActive(mode != EIKPickOnButtonStyple::Play); // it only helps to pose
    if (aniManager)
        aniManager->eIKPickOnButtonStyple = mode;
}

// Tells the page as well, which SetMode alone doesn't.
void AnimationControl::SetEIKPickOnButtonStyple(EIKPickOnButtonStyple mode) {
    uIAnimationMaker->SetEIKPickOnButtonStyple(mode);
    SetMode(mode);
}

void AnimationControl::Start(int from) {
    SetMode(EIKPickOnButtonStyple::Play);
    uIAnimationMaker->StopIEMusic();
    // Read afresh at each start, because the length may have changed since; Run stops there and
    // PlayKey_New takes its progress from it.
    maxKey = uIAnimationMaker->MaxPlayNum();
    nowKey = from_ = from;
    ran_ = 0;
    startedIn_ = Clock::FrameCount();
    if (!camera->IsKeying())
        camera->AniCameraClose();
    OnlyKeyMove();
    camera->CameraMove();
    if (!saving_->IsFilming())
        uIAnimationMaker->MusicPlay(from);
}

void AnimationControl::StopRunning() {
    SetMode(EIKPickOnButtonStyple::None);
    uIAnimationMaker->MusicPlayStop();
}

// A show without length counts as finished, which also avoids dividing by zero. Key 30 of 120
// gives 0.25.
static float PartOf(int key, int last) { return last < 1 ? 1 : float(key) / float(last); }

void AnimationControl::PlayKey_New(bool play, bool fromStart) {
    // At the end, playing begins anew: with nowKey at 120 and a length of 120 it starts from 0.
    if (play)
        Start(fromStart || nowKey >= uIAnimationMaker->MaxPlayNum() ? 0 : nowKey);
    else
        StopRunning();
    uIAnimationMaker->ProgressViewChange(PartOf(nowKey, maxKey));
}

void AnimationControl::Run() {
    if (startedIn_ == Clock::FrameCount())
        return;
    // Tested before time goes on, so the last tick stays for a frame before playing stops.
    if (nowKey >= maxKey) {
        uIAnimationMaker->PlayOrStopFun(false);
        return StopRunning();
    }
    constexpr double Rate = 60, Slack = 1e-3;
    ran_ += Clock::FrameTime() * Rate;
    // Worked out from the start and the sum of the frame times, so parts of a tick aren't lost at
    // any frame rate. Slack makes up for rounding in that sum: from_ 60 and ran_ 1.9995 give 62,
    // not 61.
    nowKey = std::min(from_ + int(ran_ + Slack), maxKey);
    OnlyKeyMove();
    camera->CameraMove();
    // Filming is one part of saving, so its progress goes up to FilmPart and not to 1.
    if (saving_->IsFilming())
        uIAnimationMaker->SaveProgressText(PartOf(nowKey, maxKey) * ShowSaving::FilmPart);
    else
        uIAnimationMaker->ProgressViewChange(PartOf(nowKey, maxKey));
}

void AnimationControl::AllCharacterCopyAniMgr(bool begins) {
    // A second beginning keeps the keys stored by the first, which would otherwise be replaced by
    // stretched ones. Ending here drops the stored keys, so the camera keeps the speed that was
    // tried.
    if (begins != IsPreview())
        preview_ = begins ? std::optional(Playing{camera->cameraKeys}) : std::nullopt;
    for (const auto& avatar : aniManagerList)
        avatar->PlayViewFun(begins);
    SetAniPicMgr();
}
void AnimationControl::AllCharacterReleaseAniMgr() {
    // Undoes the trial: the camera gets back the keys from before it.
    if (auto preview = std::exchange(preview_, {}))
        camera->cameraKeys = preview->cameraKeys;
    for (const auto& avatar : aniManagerList)
        avatar->PlayViewNotSaveFun();
    SetAniPicMgr();
}
void AnimationControl::AllCharacterSpeed(float percent) {
    if (!preview_)
        return;
    // Scales the stored keys, not the current ones, so trials don't add up: 200 and then 50 gives
    // the factor 0.5, not 1.
    preview_->factor = percent / 100;
    camera->cameraKeys = preview_->cameraKeys.Scaled(preview_->factor);
    for (const auto& avatar : aniManagerList)
        avatar->ChangeBiLI(preview_->factor);
    SetAniPicMgr();
}

// -- Frames --------------------------------------------------------------------------------------------------------

void AnimationControl::PerFrame() {
    if (!uIAnimationMaker)
        return; // it is being closed
    if (eIKPickOnButtonStyple == EIKPickOnButtonStyple::Play)
        Run();
}

// The marks follow their bones, after the camera has moved in this frame.
void AnimationControl::LateFrame() {
    if (!aniManager || eIKPickOnButtonStyple == EIKPickOnButtonStyple::Play)
        return;
    // The chosen mark is left out, as pulling it to its bone would work against the finger.
    for (const auto& mark : aniManager->bonePicTarget)
        if (mark.pic && mark.pic->IsActive() && !(mark == chooseBonePicTarget))
            PicMoveFun(mark.pic, mark.bone->Position());
}

// -- Bones ---------------------------------------------------------------------------------------------------------

void AnimationControl::PicMoveFun(const Ref<Node>& pic, Vector3 place) {
    constexpr float Part = 0.8f, Lower = 0.2f;
    if (pic->Name() == "Pelvis") // the mark of the hips lies there
        place.y -= Lower;
    Vector3 over = CameraController::GetInstance()->CalWorldPositionToLocalRect(pic, place);
    // The mark covers 80 percent of what is left in each call: a distance of 100 becomes 20, then
    // 4.
    pic->SetPosition(Vector3::Lerp(pic->Position(), over, Part));
}

// Needs an aniManager, so callers test for it first. The list is emptied before the marks change.
void AnimationControl::ForgetChosen() {
    for (const auto& chosen : std::exchange(aniManager->chooseImage, {}))
        chosen.SetChosen(false);
}

void AnimationControl::MoveBoneChange(bool show, bool destroy) {
    // With nothing chosen, the page is reset and the camera keeps its target, even if `destroy` is
    // set.
    if (!aniManager || aniManager->chooseImage.empty())
        return uIAnimationMaker->SetEIKPickOnButtonNone();
    if (!show && destroy)
        InitCameraToAniMgr();
}

void AnimationControl::InitCameraToAniMgr() {
    if (!aniManager)
        return;
    ForgetChosen();
    camera->ChangeCameaTarget({});
}
