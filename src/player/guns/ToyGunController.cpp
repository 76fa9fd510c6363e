/*
 * Joins the buttons and the stick with the gun in the hand, and tells the room what the arms and
 * legs do. Messages heard through Listen reach FireClick and ReLoad, which act on whatever Gun()
 * gives and do nothing without one. Play sends states of the arms as they come; Tell sends values
 * of the legs when they change, and keeps them in told_ for IETellAgain to repeat. HoldControls
 * takes the steering and gives it back, unless somebody else takes it first.
 */
#include "player/guns/ToyGunController.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Resting.h"
#include "player/PlayerController.h"
#include "player/guns/ToyGun.h"
#include "server/NetworkController.h"

#include <cmath>

using M = MessageTypes;

bool ToyGunController::IsOwn() const {
    auto player = OwnPlayer();
    return player && &player->ThisNode() == &ThisNode();
}

void ToyGunController::HoldControls(bool holds) {
    auto& steering = PlayerController::GetInstance()->IsContorl;
    if (holds) {
        Watcher::Dispatch(M::movehandle, 0.f, 0.f); // stands
        steering = false;
        // Added after the change above, and removed before the one below, so that neither of these
        // two changes can reach OnTaken.
        steering.taken.Add({this, &ToyGunController::OnTaken});
    } else {
        steering.taken.Remove({this, &ToyGunController::OnTaken});
        steering = true;
    }
}

void ToyGunController::OnTaken() {
    // Goes first, so that nothing PutAway does to the steering can call this again.
    PlayerController::GetInstance()->IsContorl.taken.Remove({this, &ToyGunController::OnTaken});
    PutAway();
}

void ToyGunController::Listen(bool on) {
    Hearing change(this, on);
    change(M::FireDown, &ToyGunController::FireClick);
    change(MoxEventType::FPSReLoad, &ToyGunController::ReLoad);
    // The gun itself sends this one from ToyGun::OnUpdate when its magazine is empty.
    change(MoxEventType::FpsReload, &ToyGunController::ReLoad);
    // Stopped in both cases: a second Listen(true) would otherwise leave two routines repeating
    // the same values.
    StopRoutine(tellingAgain_);
    if (on)
        tellingAgain_ = StartRoutine(engine::Resting(IETellAgain()));
}

void ToyGunController::Play(const std::string& state) {
    constexpr int Arms = 1;
    // The room is told even when there is no animator here. The first argument tells the kinds
    // apart: "0" goes with a state, "1" with a parameter and its value.
    if (auto animator = Body())
        animator->Play(state, Arms);
    NetworkController::GetInstance()->PushFpsClip("0", state, "");
}

// The stick tells its place in each frame; the others hear only of changes.
void ToyGunController::Tell(const std::string& parameter, float value) {
    // Tenths are enough: 0.36 and 0.41 both become 0.4, so the second is not sent.
    float rough = std::round(value * 10) / 10;
    const float* told = told_.Get(parameter);
    if (told && *told == rough)
        return;
    told_[parameter] = rough;
    NetworkController::GetInstance()->PushFpsClip("1", parameter, ToText(rough));
}

// Repeats the legs' state: people may have come since, have got the gun late, or have missed that the user stands.
Routine ToyGunController::IETellAgain() {
    while (true) {
        co_await RealSeconds(2);
        for (const auto& [parameter, value] : told_)
            NetworkController::GetInstance()->PushFpsClip("1", parameter, ToText(value));
    }
}

// It looks where the camera does, whichever way it walks.
void ToyGunController::Walk(Vector2 stick, float pace) {
    if (stick == Vector2())
        return;
    // Drops the height and restores the length, so looking up or down does not slow the walk. With
    // the stick at (0, 1), a pace of 3 and a frame of 0.02 seconds, the step is 0.06.
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    auto body = Get<engine::CharacterController>();
    auto camera = engine::Camera::Main();
    if (!body || !body->IsEnabled() || !camera)
        return;
    const Node& eye = camera->ThisNode();
    body->Move((flat(eye.Right()) * stick.x + flat(eye.Forward()) * stick.y) *
               (Clock::FrameTime() * pace));
}

void ToyGunController::FireClick(bool down) {
    if (auto gun = Gun())
        down ? gun->Fire() : gun->StopFire();
}

void ToyGunController::ReLoad() {
    auto gun = Gun();
    // The gun's own request may come in frame after frame, so a reload under way is not begun
    // again. This only begins it: no shot goes until the gun gets ReLoad(false).
    if (!gun || gun->GetIsReloading() || !gun->bulletcapacityexist())
        return;
    gun->ReLoad(true);
    Play("reload");
}
