/*
 * Links a toy gun to the user's controls: it holds the steering, fires and reloads on messages,
 * moves the body by the camera and tells the server which clip plays. HoldControls and Listen are
 * separate switches, for the steering and for the message handlers. When the steering is taken
 * meanwhile, OnTaken puts the gun away.
 */
#include "games/framework/ToyGunController.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "games/framework/ToyGun.h"
#include "player/PlayerController.h"
#include "server/NetworkController.h"

using M = MessageTypes;

bool ToyGunController::IsOwn() const {
    auto player = OwnPlayer();
    return player && &player->ThisNode() == &ThisNode();
}

void ToyGunController::HoldControls(bool holds) {
    auto& steering = PlayerController::GetInstance()->IsContorl;
    if (holds) {
        Watcher::Dispatch(M::movehandle, 0.f, 0.f); // stands
        // The listener joins after this write and leaves before the one that gives the steering
        // back, so neither of them can reach OnTaken.
        steering = false;
        steering.taken.Add({this, &ToyGunController::OnTaken});
    } else {
        steering.taken.Remove({this, &ToyGunController::OnTaken});
        steering = true;
    }
}

void ToyGunController::OnTaken() {
    // Only the listener goes; the steering flag stays as whoever took it has set it.
    PlayerController::GetInstance()->IsContorl.taken.Remove({this, &ToyGunController::OnTaken});
    PutAway();
}

void ToyGunController::Listen(bool on) {
    Hearing change(this, on);
    change(M::FireDown, &ToyGunController::FireClick);
    change(MoxEventType::FPSReLoad, &ToyGunController::ReLoad);
    change(MoxEventType::FpsReload, &ToyGunController::ReLoad);
}

void ToyGunController::Play(const std::string& state) {
    constexpr int Arms = 1;
    if (auto animator = Body())
        animator->Play(state, Arms);
    // Pushed even when no animator was found here.
    NetworkController::GetInstance()->PushFpsClip("0", state, "");
}

// It looks where the camera does, whichever way it walks.
void ToyGunController::Walk(Vector2 stick, float pace) {
    // Dropping the height and normalising again keeps the pace the same however far the camera
    // looks up or down.
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    auto body = Get<engine::CharacterController>();
    auto camera = engine::Camera::Main();
    if (stick == Vector2() || !body || !body->IsEnabled() || !camera)
        return;
    const Node& eye = camera->ThisNode();
    // With the stick at (0, 1), a pace of 3 and a frame of 0.02 seconds, the body moves 0.06 along
    // the camera's flat forward.
    body->Move((flat(eye.Right()) * stick.x + flat(eye.Forward()) * stick.y) *
               (Clock::FrameTime() * pace));
}

void ToyGunController::FireClick(bool down) {
    if (auto gun = Gun())
        down ? gun->Fire() : gun->StopFire();
}

void ToyGunController::ReLoad() {
    auto gun = Gun();
    // Checked before both calls, so the clip doesn't play or go to the server for a reload that
    // doesn't start.
    if (!gun || gun->GetIsReloading() || !gun->bulletcapacityexist())
        return;
    gun->ReLoad(true);
    Play("reload");
}
