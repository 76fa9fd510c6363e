#include "games/werewolf/staging/LRSCameraCtr.h"

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "games/table/FaceShot.h"
#include "games/werewolf/LRSmessages.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"

DESCRIBE(LRSCameraCtr, CSingletion<LRSCameraCtr>)

using engine::MoveTo, engine::TurnTo;

LRSCameraCtr::LRSCameraCtr() {
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRSCameraCtr::Reset});
}

Ref<Node> LRSCameraCtr::CameraTran() const {
    auto camera = CameraController::GetInstance()->GetCamera();
    return camera ? &camera->ThisNode() : nullptr;
}

Ref<Node> LRSCameraCtr::Take() {
    ClearFirstCamera();
    watching_.Kill();
    HideSelf(false);
    Arrive();
    auto camera = CameraTran();
    if (camera)
        engine::KillTweens(camera);
    held_.Hold();
    return camera;
}

// -- Seen from outside -----------------------------------------------------------------------------------------------

namespace {
struct Pose {
    Vector3 place;
    Quaternion rotation;
};
} // namespace

void LRSCameraCtr::StartCominGame() {
    auto avatar = OwnPlayer();
    if (auto camera = avatar ? Take() : nullptr)
        FaceShot::FlyTo(camera, avatar->ThisNode(), 3);
}

void LRSCameraCtr::TargetCameraMove(const Ref<Node>& target, float duration) {
    if (auto camera = target ? Take() : nullptr)
        FaceShot::MoveTo(camera, target, duration);
}

void LRSCameraCtr::ToPlayer() {
    Take();
    held_.GiveBack();
    Watcher::Dispatch(MessageTypes::camerastartpos);
}

void LRSCameraCtr::ToPlayer(const Callback<>& action) {
    auto camera = Take();
    if (!camera)
        return action();
    Pose from{camera->Position(), camera->Rotation()};
    // Puts it where it will follow the ghost, to learn that place.
    ToPlayer();
    Pose to{camera->Position(), camera->Rotation()};
    Vector3 way = camera->Forward();
    held_.Hold();
    camera->SetPosition(from.place);
    camera->SetRotation(from.rotation);

    arrived_ = action;
    constexpr float Over = 1.5f; // high enough to pass over who lies or sits there
    MoveTo(camera, from.place - way * 2 + Vector3::Up * Over, 2, engine::Ease::Linear);
    TurnTo(camera, to.rotation, 1.5f, engine::Ease::Linear);
    oncereadygameTimer.Start(2, {this, [this, camera, to] {
                                     if (camera)
                                         MoveTo(camera, to.place, 3);
                                     oncereadygameTimer.Start(3, {this, &LRSCameraCtr::Arrive});
                                 }});
}

// Also called when another view takes over on the way: the ghost begins on arrival.
void LRSCameraCtr::Arrive() {
    oncereadygameTimer.Close();
    std::exchange(arrived_, {})();
}

// -- Through somebody's eyes -----------------------------------------------------------------------------------------

void LRSCameraCtr::EachFrame(void (LRSCameraCtr::*update)()) {
    watching_ = engine::StartTween(Ref<Object>(this), 1, [this, update](float) {
                    (this->*update)();
                }).SetLoops(-1);
}

void LRSCameraCtr::ToFristCamera() {
    auto avatar = OwnPlayer();
    if (isrotating || !avatar || !Take())
        return;
    isrotating = true;
    PT = &avatar->ThisNode();
    startrotate = PT->Angles().y;
    currotate = turnsTo_ = offsetx = 0;
    islerp = false;
    Watcher::On(MessageTypes::camerahandle, {this, &LRSCameraCtr::SetInput});
    HideSelf(true);
    UpdateRotate();
    EachFrame(&LRSCameraCtr::UpdateRotate);
}

// From so near one would look into the own head, and the camera of rooms takes neighbours for somebody in its way.
void LRSCameraCtr::HideSelf(bool hide) {
    if (std::exchange(isHidden_, hide) == hide)
        return;
    if (auto avatar = OwnPlayer())
        avatar->HideModel(hide);
    Watcher::Dispatch(MessageTypes::camerablockenable, !hide);
}

void LRSCameraCtr::SetInput(float x, float y) {
    offsetx = Vector2(x, y).Normalised().x;
    if (x != 0 || y != 0) // a mere tap doesn't end a turn
        islerp = false;
}

static constexpr float limitangle = 90;

void LRSCameraCtr::SetFirstToTarget(const Ref<Node>& target) {
    if (!isrotating || !PT || !target)
        return;
    Vector3 way = target->Position() - PT->Position();
    float yaw = std::atan2(way.x, way.z) * 180 / std::numbers::pi_v<float>;
    turnsTo_ = std::clamp(engine::AngleBetween(startrotate, yaw), -limitangle, limitangle);
    offsetx = 0;
    islerp = true;
}

// What somebody sees from their seat, who looks `turned` degrees aside: from a step before it, where nobody is behind the
// heads at the picture's edges. Past an ear of their neighbour they would see little: they lean over to the fire, and see
// from there who sits on their side.
static Pose ThroughEyes(const Node& who, float turned) {
    constexpr float upy = 1.1f, step = 1;
    constexpr float ring = 8,
                    nearest = 1.4f; // across the circle of seats, and from one to the next
    const Vector3 head = who.Position() + Vector3::Up * upy;
    const float way = ring * std::cos(turned * std::numbers::pi_v<float> / 180);
    const Vector3 seen = head + who.Forward() * std::max(way, nearest);

    const float leans =
        engine::Eased(engine::Ease::InOutSine, std::clamp((std::abs(turned) - 15) / 25, 0.f, 1.f));
    const Vector3 fire =
        head + Quaternion::FromAngles({0, -turned, 0}) * who.Forward() * (ring / 2);
    const Vector3 before =
        seen + (fire - seen).Normalised() * FaceShot::Distance + Vector3::Up * 0.9f;
    const Vector3 eyes = engine::Mix(head + who.Forward() * step, before, leans);
    return {eyes, Quaternion::LookAlong(seen - eyes)};
}

void LRSCameraCtr::UpdateRotate() {
    constexpr float speed = 60; // degrees a second
    auto camera = CameraTran();
    if (!PT || !camera)
        return ClearFirstCamera();
    float time = Clock::FrameTime();
    if (islerp)
        currotate += (turnsTo_ - currotate) * (1 - std::pow(0.95f, time * 60));
    else
        currotate = std::clamp(currotate + offsetx * speed * time, -limitangle, limitangle);
    PT->SetAngles({0, startrotate + currotate, 0});
    auto [eyes, rotation] = ThroughEyes(*PT, currotate);
    camera->SetPosition(eyes);
    camera->SetRotation(rotation);
}

void LRSCameraCtr::ClearFirstCamera() {
    if (!std::exchange(isrotating, false))
        return;
    Watcher::Off(MessageTypes::camerahandle, {this, &LRSCameraCtr::SetInput});
    watching_.Kill();
    HideSelf(false);
    if (PT)
        PT->SetAngles({0, startrotate, 0});
    PT = nullptr;
}

void LRSCameraCtr::ToDead(const Ref<Node>& head) {
    auto avatar = OwnPlayer();
    if (!head || !avatar || !Take())
        return;
    if (!deadtarget) { // made while the head is still upright
        deadtarget = Create<Node>("eyes", head);
        deadtarget->SetPosition(head->Position() + Vector3::Up * 0.14f);
        deadtarget->SetRotation(avatar->ThisNode().Rotation());
    }
    HideSelf(true);
    Deadupdate();
    EachFrame(&LRSCameraCtr::Deadupdate);
}

void LRSCameraCtr::Deadupdate() {
    auto camera = CameraTran();
    auto avatar = OwnPlayer();
    if (!deadtarget || !camera || !avatar)
        return watching_.Kill();
    camera->SetPosition(deadtarget->Position());
    // Looks at the fire, even if the head lies on its face.
    camera->SetRotation(Quaternion::LookAlong(avatar->ThisNode().Forward()));
}

// -- The end ---------------------------------------------------------------------------------------------------------

// Also when they leave: in the next room the camera follows them.
void LRSCameraCtr::Reset(bool) {
    arrived_ = {};
    ToPlayer();
    Destroy(std::exchange(deadtarget, nullptr));
}
