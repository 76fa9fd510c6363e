#include "player/PlayerCamera.h"

#include "config/tables/DataController.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "player/FreeView.h"
#include "player/PlayerController.h"
#include "player/ShownFrom.h"
#include "player/others/AiController.h"
#include "ui/mvc/LandScapeChange.h"
#include "util/ScreenShape.h"

#include <algorithm>

DESCRIBE(PlayerCamera, Behaviour)

using engine::Camera;

static const DataController::Arguments& Settings() { return *DataController::CustomArg; }

// How much of the way to its goal something has gone after `time`, when it goes `part` of it in a
// sixtieth of a second.
static float Part(float part, float time) { return 1 - std::pow(1 - part, time * 60); }

// -- Its life ------------------------------------------------------------------------------------------

void PlayerCamera::Created() {
    uplimitangle = Settings().uplimitangle;
    downlimitangle = Settings().downlimitangle;
    lookNode = ThisNode().FindDeep("LookNode");
    mainCameraTran = ThisNode().FindDeep("Main Camera");
    mainCamera = mainCameraTran->Get<Camera>();
    initcamerfield = mainCamera->fieldOfView;
    offset = initoffset = lookNode->PointToLocal(mainCameraTran->Position());
    initcamerapos = mainCameraTran->LocalPosition();
    initcameraRotate = mainCameraTran->LocalAngles();
    initlookNodePos = lookNode->LocalPosition();
    initlookNodeRotateX = tiltAngle = lookNode->LocalAngles().x;
    Listen(true);
}

void PlayerCamera::Destroyed() { Listen(false); }

void PlayerCamera::Disabled() {
    if (mainCamera)
        HideWhoIsAround();
}

void PlayerCamera::Listen(bool on) {
    Hearing change(this, on);
    using M = MessageTypes;
    change(M::camerahandle, &PlayerCamera::SetInput);
    change(M::camerahandleenabled, &PlayerCamera::OnSetCameraHandleEnabled);
    change(M::camerascalehandle, &PlayerCamera::SetScale);
    change(M::camerascaleswitch, &PlayerCamera::CameraSuoFang);
    change(M::cameramovehandle, &PlayerCamera::SetPinYi);
    change(M::movehandle, &PlayerCamera::PlayerMove);
    change(M::cameratargetheight, &PlayerCamera::DisHeight);
    change(M::cameratargerotatey, &PlayerCamera::HandleCameraRotate);
    change(M::camerastophandle, &PlayerCamera::StopMove);
    change(M::camerastartpos, &PlayerCamera::SetStartRotate);
    change(M::camerastartposDDT, &PlayerCamera::SetStartRotate_DDT);
    change(M::camerablockenable, &PlayerCamera::CameraBlockEnable);
    change(M::camerachangeoffset, &PlayerCamera::CameraChangeOffset);
    change(M::cameraPTKMove, &PlayerCamera::CameraForPTKPosMove);
}

void PlayerCamera::OnSetCameraHandleEnabled(bool enabled) {
    Callback<float, float> turn(this, &PlayerCamera::SetInput);
    Watcher::Off(MessageTypes::camerahandle, turn);
    if (enabled)
        Watcher::On(MessageTypes::camerahandle, turn);
}

Ref<Node> PlayerCamera::GetCameraTran() const { return mainCameraTran; }

void PlayerCamera::SetCharactor(const Ref<Node>& newCharactor, int cameraType) {
    charactor = newCharactor;
    looksAhead_ = cameraType == 1;
    if (!looksAhead_)
        return CameraChangeOffset(true, {});
    ReversalRotate();
    if (auto player = OwnPlayer())
        player->SwitchState(animatorStateId::idle);
}

void PlayerCamera::ReversalRotate() {
    if (charactor)
        Turn(charactor->Angles().y, tiltAngle);
}

// -- Turning -------------------------------------------------------------------------------------------------

void PlayerCamera::Turn(float look, float tilt) {
    lookAngle = std::fmod(look, 360.f);
    tiltAngle = std::clamp(tilt, -downlimitangle, uplimitangle);
    ThisNode().SetLocalAngles({0, lookAngle, 0});
    Vector3 angles = lookNode->LocalAngles();
    lookNode->SetLocalAngles({tiltAngle, angles.y, angles.z});
}

void PlayerCamera::SetInput(float x, float y) {
    if (HeldCamera::IsHeld() || !charactor || !IsRunning() || (x == 0 && y == 0))
        return;
    touched_ = Clock::SinceStart();
    with_.reset();
    SetCameraRotate(lookAngle + Settings().CameraTurnRotate_X * x,
                    tiltAngle - Settings().CameraTurnRotate_Y * y);
}

void PlayerCamera::SetCameraRotate(float look, float tilt) {
    mGuideRotateTween.Kill();
    Turn(look, tilt);
}
void PlayerCamera::HandleCameraRotate(float look) { SetCameraRotate(look, tiltAngle); }

void PlayerCamera::GuideSetCameraRotate(float characterY, float rotateY, float rotateX) {
    mGuideRotateTween.Kill();
    float from = lookAngle,
          way = std::remainder(characterY + rotateY - from, 360.f); // the shorter way round
    float fromTilt = tiltAngle;
    mGuideRotateTween = engine::StartTween(Ref<Object>(this), 1, [=, this](float t) {
        Turn(from + way * t, fromTilt + (rotateX - fromTilt) * t);
    });
}

// -- Zoom and pan ----------------------------------------------------------------------------------------------

// A pinch zooms as far at any frame rate.
void PlayerCamera::SetScale(float distance) {
    constexpr float Gain = 0.3f; // half the range in one pinch
    if (!scaleswitch)
        return;
    float target =
        tarfield.value_or(mainCamera->fieldOfView) - Settings().CameraScaleArg * Gain * distance;
    constexpr std::pair<float, float> limits[] = {{30, 50}, {20, 60}, {10, 110}};
    const auto [least, most] = limits[int(range_)];
    tarfield = std::clamp(target, least, most);
}

void PlayerCamera::Zoom(float time) {
    if (!tarfield)
        return;
    float left = *tarfield - mainCamera->fieldOfView;
    mainCamera->fieldOfView += left * Part(0.15f, time);
    if (std::abs(left) < 0.01f)
        tarfield.reset();
}

void PlayerCamera::SetPinYi(Vector2 way) {
    isPanned_ = true;
    Node& rig = ThisNode();
    rig.SetPosition(rig.Position() - (rig.Right() * way.x + rig.Up() * way.y) * 0.0025f);
}

void PlayerCamera::SetField(float degrees) {
    mainCamera->fieldOfView = degrees;
    tarfield.reset();
}

void PlayerCamera::SetRange(ZoomRange range, bool on) {
    if (on || range_ == range)
        range_ = on ? range : ZoomRange::Usual;
}
void PlayerCamera::LimitMinCameraFieldView(bool wide) { SetRange(ZoomRange::Editor, wide); }
void PlayerCamera::SetPhotoCameraField(bool isin) {
    if ((range_ == ZoomRange::Photo) == isin)
        return;
    SetRange(ZoomRange::Photo, isin);
    SetScale(0); // brings the zoom into the new range
}

// -- Beginning anew --------------------------------------------------------------------------------------------

struct PlayerCamera::Start {
    Vector3 offset;
    float aside;    // of where who is followed looks, in degrees
    float down, up; // how far it may tilt
};

void PlayerCamera::Begin(const Start& start) {
    stopped_.GiveBack();
    if (HeldCamera::IsHeld())
        return;
    CameraInit();
    offset = start.offset;
    downlimitangle = start.down;
    uplimitangle = start.up;
    Turn(charactor ? charactor->Angles().y + start.aside : lookAngle, initlookNodeRotateX);
    UpdataCameraPos();
}

void PlayerCamera::SetStartRotate() {
    Begin({initoffset, 180, Settings().downlimitangle, Settings().uplimitangle});
}
void PlayerCamera::StartBehind() {
    Begin({initoffset, 0, Settings().downlimitangle, Settings().uplimitangle});
}

void PlayerCamera::SetStartRotate_DDT() {
    // Phones show the stage from side to side. On broader screens it would be far away.
    Begin(
        {Vector3(0, 9, -21.5f) * std::min(1.0f, std::sqrt(ScreenShape() / PhoneShape)), 0, 10, 40});
}

void PlayerCamera::SetStartRotate1(bool set) {
    initcameraRotate.x = set ? 45 : 16;
    if (!set)
        return GoOn();
    Begin({offset, -15, downlimitangle, uplimitangle});
    Turn(lookAngle, 0);
}

void PlayerCamera::CameraInit() {
    mGuideRotateTween.Kill();
    isPanned_ = false;
    offset = initoffset;
    GoOn();
    mainCameraTran->SetLocalPosition(initcamerapos);
    lookNode->SetLocalPosition(initlookNodePos);
    lookNode->SetLocalAngles({});
    SetField(initcamerfield);
}

void PlayerCamera::CameraForPTKInit() {
    offset = initoffset;
    SetField(60);
    for (Node* part : {&ThisNode(), lookNode.Get()}) {
        part->SetLocalPosition({});
        part->SetLocalAngles({});
    }
}

void PlayerCamera::GoOn() { mainCameraTran->SetLocalAngles(initcameraRotate); }

void PlayerCamera::CameraChangeOffset(bool restore, Vector3 change) {
    offset = restore ? initoffset : offset + change;
}

// -- Following -------------------------------------------------------------------------------------------------

void PlayerCamera::LateFrame() {
    constexpr float Jump = 3; // nobody walks that far in a frame
    float time = Clock::FrameTime();
    Zoom(time);
    if (!HeldCamera::IsHeld() && !isPanned_ && charactor) {
        LookAhead(time);
        bool isElsewhere = (charactor->Position() - followed_).Length() > Jump;
        isElsewhere ? UpdataCameraPos() : FollowCharactor(time);
    }
    HideWhoIsAround();
}

// Turns behind a vehicle after a bend, unless it goes slowly or back, or the user has just looked around.
void PlayerCamera::LookAhead(float time) {
    constexpr float slow = 2, pause = 2;
    if (!looksAhead_ || time <= 0 || Clock::SinceStart() - touched_ < pause ||
        Vector3::Dot(charactor->Position() - followed_, charactor->Forward()) < slow * time)
        return;
    float left = engine::AngleBetween(lookAngle, charactor->Angles().y);
    Turn(lookAngle + left * Part(0.04f, time), tiltAngle);
}

// Hides avatars around the camera, and those who stand in the way. When something else moves the camera, all show
// again.
void PlayerCamera::HideWhoIsAround() {
    bool sees = IsRunning() && keepsClear_ && mainCamera->IsRunning();
    Vector3 eye = sees ? mainCameraTran->Position() : FarCamera;
    mainCamera->watched.reset();
    if (sees && charactor && !HeldCamera::IsHeld())
        mainCamera->watched = charactor->Position() + Vector3::Up * 1.1f;
    PlayerController::GetInstance()->CameraNearPlayer(eye);
    AiController::GetInstance()->CameraNearOthers(eye, mainCamera->watched, charactor);
}

void PlayerCamera::UpdataCameraPos() {
    distance_ = 1;
    FollowCharactor(1);
}

constexpr float Near = 0.6f; // of the usual distance, where two do something together

// From where one sees two who look `ahead`: `from` there, or a side that is so much better that it is worth it.
static Vector3 BestSide(Vector3 eyes, Vector3 ahead, Vector3 from, float away) {
    constexpr float Better = 1.2f;
    float best = 0;
    Vector3 chosen = from;
    for (float turn : {0, 180, 30, -30, 150, -150, 60, -60}) {
        const Vector3 way = Quaternion::FromAngles({0, turn, 0}) * from;
        const float free = FreeView(eyes, way * away + Vector3::Up * 0.4f);
        // Both would turn their backs.
        if (free <= best * Better || Vector3::Dot(way, ahead) < -0.5f)
            continue;
        best = free;
        chosen = way;
    }
    return chosen;
}

std::shared_ptr<void> PlayerCamera::ShowBoth(const Ref<Node>& with, Vector3 from) {
    if (HeldCamera::IsHeld() || !IsEnabled() || !charactor)
        return nullptr;
    const Vector3 eyes = engine::Mix(charactor->Position(), with->Position(), 0.5f) +
                         Vector3::Up * initlookNodePos.y,
                  ahead = charactor->Forward() + with->Forward();
    if (ahead.Length() < 1 && Vector3::Dot(from, mainCameraTran->Position() - eyes) < 0)
        from = -from; // face to face, both sides are as good: the one where the camera is
    const Vector3 side = BestSide(eyes, ahead, from, initoffset.Length() * Near);
    SetCameraRotate(std::atan2(-side.x, -side.z) * engine::RadiansToDegrees, 4);
    auto held = std::make_shared<Ref<Node>>(with);
    with_ = held;
    UpdataCameraPos();
    return held;
}

void PlayerCamera::FollowCharactor(float time) {
    if (!charactor)
        return;
    // Jumps and steps only come through softly.
    constexpr float Most = 0.5f;
    Vector3 above = Vector3::Up * disheight;
    const auto with = with_.lock();
    const Vector3 between =
        with && *with ? ((*with)->Position() - charactor->Position()) / 2 : Vector3();
    between_ += (between - between_) * Part(0.1f, time);
    Vector3 place = charactor->Position() + between_ + above / 60 * mainCamera->fieldOfView;
    float height = ThisNode().Position().y;
    height += (place.y - height) * Part(0.05f, time);
    place.y = time < 1 ? std::clamp(height, place.y - Most, place.y + Most) : place.y;
    ThisNode().SetPosition(place);
    Vector3 eyes = lookNode->Position();
    // So many times as far, as an upright screen shows little at the sides.
    constexpr float Upright = 1.4f;
    float distance = *LandScapeChange::isLandscape ? 1 : Upright;
    Vector3 way = offset * distance;
    const auto user = OwnPlayer();
    const bool isUser = user && charactor == &user->ThisNode();
    if (with || !isUser || !*LandScapeChange::isLandscape)
        way.x = 0; // in the middle
    Vector3 full = lookNode->Rotation() * way + above;

    // A wall brings the camera nearer at once; afterwards it goes back gently.
    float free = with ? Near : 1;
    if (keepsClear_)
        if (auto wall = DistanceToWall(eyes, eyes + full))
            free = std::min(free, *wall / full.Length());
    distance_ = free < distance_ ? free : distance_ + (free - distance_) * Part(0.1f, time);
    // From very near it looks over the head, which would fill the picture.
    constexpr float OverHead = 0.8f;
    Vector3 target =
        eyes + full * distance_ + Vector3::Up * (OverHead * std::pow(1 - distance_, 2.f));
    place = mainCameraTran->Position();
    place += (target - place) * Part(0.3f, time);
    if (keepsClear_) // on its way, too, it stays out of walls
        if (auto wall = DistanceToWall(eyes, place))
            place = eyes + (place - eyes).Normalised() * *wall;
    mainCameraTran->SetPosition(place);
    followed_ = charactor->Position();
}
