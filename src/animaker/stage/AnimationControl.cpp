#include "animaker/stage/AnimationControl.h"

#include "animaker/stage/AniBoneMoveChange.h"
#include "animaker/stage/AniMoveCamera.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/stage/UnsavedShow.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/MakerTimeline.h"
#include "animaker/view/UIAnimationMaker.h"
#include "avatar/CustomManager.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/templates/Template.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "scene/light/SceneVolume.h"

DESCRIBE(AnimationControl, Behaviour, FIELDS(objParent, gridObj, playerShowObj, planeBg))

// -- Set-up --------------------------------------------------------------------------------------------------------

void AnimationControl::Created() {
    ThisNode().Parent()->Persist(); // rooms come and go behind it
    for (int i = 0; i < maxPlayerNum; ++i) {
        constexpr float Aside = 1.2f, Behind = -1.5f;
        auto place = Create<Node>(ToText(i), objParent);
        float x = i == 0 ? 0 : i % 2 == 1 ? Aside : -Aside;
        if (i > 2)
            x /= 2; // so that the last ones aren't right behind the ones before
        place->SetLocalPosition({x, 0, float((i + 1) / 2) * Behind});
    }
    mainCamera = CameraController::GetInstance()->GetCamera();
    playerCamera = CameraController::GetInstance()->GetPlayerCamera();
    saving_ = ThisNode().Add<ShowSaving>();
    ThisNode().Add<UnsavedShow>();
    playerCamera->SetStartRotate(); // a page of the hub may have turned it
    playerCamera->SetCameraRotate(180, 0);
    PlayerCameraFieldView(60); // as films have it
    PlayerCameraLimitView(true);
    AniCameraOpen();
}

void AnimationControl::Destroyed() {
    isIncomplete_ = !IsWhole(); // read by UnsavedShow, which ends after this
    StopComing();
    if (aniMoveCamera)
        Destroy(aniMoveCamera);
    if (mainCamera)
        mainCamera->blend.reset();
}

void AnimationControl::Init(const Ref<Node>& pad, const Ref<Node>& marks, const Ref<Node>& touch) {
    movePic = pad;
    picPic = marks;
    zhenView = touch;
    mark_ = engine::BuildTemplate("UI/AniMaker/BoneMark", picPic);
    mark_->SetActive(false);
}

void AnimationControl::SetParPos(const Ref<Node>& place) {
    const bool isKeyedThere = std::exchange(isKeyedThere_, false);
    if (!place)
        return;
    const Vector3 way = place->Position() - objParent->Position();
    objParent->SetPosition(place->Position());
    gridObj->SetPosition(place->Position());
    if (isKeyedThere)
        return;
    for (auto [time, pose] : AniKeys(cameraKeys)) // the camera moves along with the avatars
        cameraKeys.Set(time, {pose.pos + way, pose.ro});
    const Node& eye = mainCamera->ThisNode();
    if (aniMoveCamera)
        aniMoveCamera->ChangePos({eye.Position() + way, eye.Rotation()});
}

void AnimationControl::EnterScene() {
    for (const char* own : {"Set", "Light"})
        if (auto part = ThisNode().Parent()->Find(own))
            part->SetActive(false);
    if (!aniManager)
        return;
    ForgetChosen();
    if (!IsKeyingCamera()) {
        ChangeCameaTarget({});
        AniCameraOpen();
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
        cameraKeys = {};
        nowShow_id.clear();
    }
    SetParPos(whole);
}

void AnimationControl::OutScene() {
    PlayerCameraLimitView(false);
    PlayerCameraFieldView(60);
    PlayerCameraDisHeight(0);
}

void AnimationControl::DestroyExtraLight() {
    if (auto light = ThisNode().Parent()->Find("ExtraLight"))
        Destroy(light);
}

Routine AnimationControl::IEInput(Callback<> action) {
    co_await NextFrame();
    co_await EndOfFrame();
    action();
}

// -- Time ----------------------------------------------------------------------------------------------------------

void AnimationControl::KeyMove(int key) {
    if (isBoneMoving) // another finger drags a bone: that belongs to the time before
        movePic->Get<AniBoneMoveChange>()->Stop(aniManager);
    nowKey = std::max(key, 0);
    from_ = nowKey;
    ran_ = 0;
    if (nowKey != uIAnimationMaker->NowTime())
        uIAnimationMaker->MarkerMoved(nowKey);
    uIAnimationMaker->SetNowTime(nowKey);
    OnlyKeyMove();
    if (IsKeyingCamera() && aniMoveCamera->IsEnabled())
        CameraMove();
    uIAnimationMaker->SetText(nowKey);
}

void AnimationControl::OnlyKeyMove() {
    for (const auto& avatar : aniManagerList) {
        avatar->nowtime = nowKey;
        avatar->BonePlay();
        avatar->SetFaceByTime(nowKey);
    }
}

void AnimationControl::LeftKey() { uIAnimationMaker->KeyMove(nowKey - 1); }
void AnimationControl::RightKey() { uIAnimationMaker->KeyMove(nowKey + 1); }
void AnimationControl::LeftTenKey() { uIAnimationMaker->KeyMove(nowKey - 10); }
void AnimationControl::RightTenKey() { uIAnimationMaker->KeyMove(nowKey + 10); }

// -- Playing -------------------------------------------------------------------------------------------------------

void AnimationControl::SetMode(EIKPickOnButtonStyple mode) {
    eIKPickOnButtonStyple = mode;
    gridObj->SetActive(mode != EIKPickOnButtonStyple::Play); // it only helps to pose
    if (aniManager)
        aniManager->eIKPickOnButtonStyple = mode;
}

void AnimationControl::SetEIKPickOnButtonStyple(EIKPickOnButtonStyple mode) {
    uIAnimationMaker->SetEIKPickOnButtonStyple(mode);
    SetMode(mode);
}

void AnimationControl::Start(int from) {
    SetMode(EIKPickOnButtonStyple::Play);
    uIAnimationMaker->StopIEMusic();
    maxKey = uIAnimationMaker->MaxPlayNum();
    nowKey = from_ = from;
    ran_ = 0;
    startedIn_ = Clock::FrameCount();
    if (!IsKeyingCamera())
        AniCameraClose();
    OnlyKeyMove();
    CameraMove();
    if (!saving_->IsFilming())
        uIAnimationMaker->MusicPlay(from);
}

void AnimationControl::StopRunning() {
    SetMode(EIKPickOnButtonStyple::None);
    uIAnimationMaker->MusicPlayStop();
}

static float PartOf(int key, int last) { return last < 1 ? 1 : float(key) / float(last); }

void AnimationControl::PlayKey() {
    if (eIKPickOnButtonStyple != EIKPickOnButtonStyple::Play) {
        ChangeCameaTarget({});
        return Start(0);
    }
    StopRunning();
    FcusOnFun();
    if (!IsKeyingCamera())
        AniCameraOpen();
}

void AnimationControl::PlayKey_New(bool play, bool fromStart) {
    if (play)
        Start(fromStart || nowKey >= uIAnimationMaker->MaxPlayNum() ? 0 : nowKey);
    else
        StopRunning();
    uIAnimationMaker->ProgressViewChange(PartOf(nowKey, maxKey));
}

void AnimationControl::Run() {
    if (startedIn_ == Clock::FrameCount())
        return;
    if (nowKey >= maxKey) {
        uIAnimationMaker->PlayOrStopFun(false);
        return StopRunning();
    }
    constexpr double Rate = 60, Slack = 1e-3;
    ran_ += Clock::FrameTime() * Rate;
    nowKey = std::min(from_ + int(ran_ + Slack), maxKey);
    OnlyKeyMove();
    CameraMove();
    if (saving_->IsFilming())
        uIAnimationMaker->SaveProgressText(PartOf(nowKey, maxKey) * ShowSaving::FilmPart);
    else
        uIAnimationMaker->ProgressViewChange(PartOf(nowKey, maxKey));
}

void AnimationControl::AllCharacterCopyAniMgr(bool begins) {
    if (begins != IsPreview())
        preview_ = begins ? std::optional(Playing{cameraKeys}) : std::nullopt;
    for (const auto& avatar : aniManagerList)
        avatar->PlayViewFun(begins);
    SetAniPicMgr();
}
void AnimationControl::AllCharacterReleaseAniMgr() {
    if (auto preview = std::exchange(preview_, {}))
        cameraKeys = preview->cameraKeys;
    for (const auto& avatar : aniManagerList)
        avatar->PlayViewNotSaveFun();
    SetAniPicMgr();
}
void AnimationControl::AllCharacterSpeed(float percent) {
    if (!preview_)
        return;
    preview_->factor = percent / 100;
    cameraKeys = preview_->cameraKeys.Scaled(preview_->factor);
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
    if (eIKPickOnButtonStyple != EIKPickOnButtonStyple::Play && !saving_->IsFilming())
        Pinch();
}

// After the camera has moved in this frame.
void AnimationControl::LateFrame() {
    mainCamera->blend.reset();
    if (covered_ > 0 && !saving_->IsFilming()) {
        engine::Matrix4 up;
        up.m[13] = covered_;
        mainCamera->blend = up * mainCamera->CameraToPicture();
    }
    if (eIKPickOnButtonStyple != EIKPickOnButtonStyple::Play)
        FollowBones();
}

void AnimationControl::FollowBones() {
    if (!aniManager)
        return;
    for (const auto& mark : aniManager->bonePicTarget)
        if (mark.pic && mark.pic->IsActive() && !(mark == chooseBonePicTarget))
            PicMoveFun(mark.pic, mark.bone->Position());
}

// A move or a piece of music by its end, or the marker.
static bool HoldsSomething(const engine::Pointers::Finger& finger) {
    return finger.on &&
           (finger.on->GetAbove<UIAniClipPicMove>() || finger.on->GetAbove<UIAniMusicPicMove>() ||
            finger.on->GetAbove<AniMoveKey>());
}

// Two fingers on the rows stretch time, and don't zoom meanwhile.
void AnimationControl::Pinch() {
    constexpr float Step = 20; // pixels
    auto down = engine::Pointers::Down();
    if (down.empty())
        return ChangeLongPress();
    if (down.size() != 2)
        return;
    auto under = engine::Pointers::At(down[0].position);
    if (!under || !zhenView || !under->IsUnder(*zhenView) ||
        std::ranges::any_of(down, &HoldsSomething))
        return ChangeLongPress();
    float apart = Vector2::Distance(down[0].position, down[1].position);
    if (!longPress) {
        longPress = true;
        longPressDis = apart;
        AniCameraClose();
        playerCamera->CameraSuoFang(false);
    } else if (std::abs(apart - longPressDis) >= Step) {
        uIAnimationMaker->ChangeViewBiLi(apart > longPressDis ? 1 : -1);
        longPressDis = apart;
    }
}

void AnimationControl::ChangeLongPress() {
    if (!std::exchange(longPress, false))
        return;
    if (!IsKeyingCamera())
        AniCameraOpen();
    playerCamera->CameraSuoFang(true);
}

// -- Bones ---------------------------------------------------------------------------------------------------------

void AnimationControl::PicMoveFun(const Ref<Node>& pic, Vector3 place) {
    constexpr float Part = 0.8f, Lower = 0.2f;
    if (pic->Name() == "Pelvis") // the mark of the hips lies there
        place.y -= Lower;
    Vector3 over = CameraController::GetInstance()->CalWorldPositionToLocalRect(pic, place);
    pic->SetPosition(Vector3::Lerp(pic->Position(), over, Part));
}

void AnimationControl::MoveBone() {
    bool begins = eIKPickOnButtonStyple != EIKPickOnButtonStyple::Move;
    SetMode(begins ? EIKPickOnButtonStyple::Move : EIKPickOnButtonStyple::None);
    CameraMoveControl(!begins);
    if (aniManager)
        aniManager->MoveBone(begins);
}

void AnimationControl::ForgetChosen() {
    for (const auto& chosen : std::exchange(aniManager->chooseImage, {}))
        chosen.SetChosen(false);
}

void AnimationControl::MoveBoneChange(bool show, bool destroy) {
    if (!aniManager || aniManager->chooseImage.empty())
        return uIAnimationMaker->SetEIKPickOnButtonNone();
    if (!show && destroy)
        InitCameraToAniMgr();
}

void AnimationControl::InitCameraToAniMgr() {
    if (!aniManager)
        return;
    ForgetChosen();
    ChangeCameaTarget({});
}

void AnimationControl::FcusOnFun() {
    if (!aniManager)
        return;
    const BonePicTarget* top = aniManager->TopOfChosen();
    if (top)
        movePic->GetOrAdd<AniBoneMoveChange>()->Init(aniManager);
    ChangeCameaTarget(top ? top->bone : nullptr);
}

void AnimationControl::RoXAdd() {
    if (aniManager)
        aniManager->RoXAdd();
}
void AnimationControl::RoXReduce() {
    if (aniManager)
        aniManager->RoXReDuce();
}
