/*
 * Directs the room's camera for the game's views. Each view goes through Take, which stops running
 * tweens and holds the camera, and then flies, moves or places it. ToPlayer releases the hold, and
 * Reset does so through it. CameraShake takes no hold and only sways the camera about its local
 * position.
 */
#include "games/spacewolf/SKCameraCtr.h"

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "games/spacewolf/SKmessages.h"
#include "games/table/FaceShot.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

#include <numbers>

DESCRIBE(SKCameraCtr, CSingletion<SKCameraCtr>)

SKCameraCtr::SKCameraCtr() { Watcher::On(SKmessages::SKRESETDATA, {this, &SKCameraCtr::Reset}); }

Ref<Node> SKCameraCtr::CameraTran() const {
    auto camera = CameraController::GetInstance()->GetCamera();
    return camera ? &camera->ThisNode() : nullptr;
}

Ref<Node> SKCameraCtr::Take() {
    auto camera = CameraTran();
    if (camera)
        engine::KillTweens(camera);
    held_.Hold();
    isUsers_ = false;
    return camera;
}

void SKCameraCtr::StartCominGame() {
    auto avatar = OwnPlayer();
    // Without an avatar Take isn't called, so the current view stays.
    if (auto camera = avatar ? Take() : nullptr)
        FaceShot::FlyTo(camera, avatar->ThisNode(), 2.9f);
}

void SKCameraCtr::TargetCameraMove(const std::string& userId, float duration) {
    auto ai = AiController::GetInstance()->GetAi(userId);
    if (!ai)
        return Log::Error("ai 不存在:" + userId);
    TargetCameraMove(&ai->ThisNode(), duration);
}
void SKCameraCtr::TargetCameraMove(const Ref<Node>& target, float duration) {
    if (auto camera = target ? Take() : nullptr)
        FaceShot::MoveTo(camera, target, duration);
}

void SKCameraCtr::ToPlayer() {
    // Set by Reset when the link was lost during the user's own view. The next ToPlayer then only
    // clears the mark and leaves the camera as it is.
    if (std::exchange(isUsers_, false))
        return;
    // Stops a flight still under way, which would go on moving the camera after it is given back.
    Take();
    held_.GiveBack();
    Watcher::Dispatch(MessageTypes::camerastartpos);
}

void SKCameraCtr::ToFristCamera() {
    auto avatar = OwnPlayer();
    auto camera = avatar ? Take() : nullptr;
    if (!camera)
        return;
    const Node& who = avatar->ThisNode();
    camera->SetPosition(who.Position() - who.Forward() * 1.4f + Vector3::Up * 2.5f);
    camera->SetAngles(who.Angles() + Vector3{15, 0, 0});
}

void SKCameraCtr::CameraShake(float time) {
    constexpr float am = 0.05f, hz = 30;
    auto camera = CameraTran();
    // A second shake would take a swayed position for the resting one, so it is ignored while one
    // runs.
    if (!camera || time <= 0 || shake_.IsRunning())
        return;
    const Vector3 rests = camera->LocalPosition();
    auto shake = [=](float part) {
        // At 30 hz a shake of half a second ends at 15 pi. The differing factors keep the axes out
        // of step, and 1 - part fades the sway to nothing, so the camera ends where it rested.
        const float angle = part * time * hz * std::numbers::pi_v<float>;
        const Vector3 way{std::sin(angle), std::sin(angle * 1.3f + 1), std::sin(angle * 0.7f + 2)};
        camera->SetLocalPosition(rests + way * (am * (1 - part)));
    };
    shake_ = engine::StartTween(camera, time, shake).SetEase(engine::Ease::Linear);
}

// Also when they leave: in the next room the camera follows them.
void SKCameraCtr::Reset(const SKReset& reset) {
    isUsers_ = reset.why == SKReset::LostLink && !held_.IsOn();
    if (!isUsers_)
        ToPlayer();
}
