/*
 * Turns input, clip ends and hits into what a DANTpsPlayer and its gun do. For the user's own
 * avatar, Listen connects the messages and GetPlayer starts the camera; somebody else's avatar
 * gets neither, and is driven through SyncCreateProjectile and BeHit. Moves and jumps go through
 * Set, which changes the animator here and tells the others. Init has to come before GetPlayer,
 * because isOwn_ is set there.
 */
#include "player/guns/DANTPSPlayerController.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "player/PlayerController.h"
#include "player/guns/DANTpsPlayer.h"
#include "player/guns/MoxThirdCameraController.h"
#include "player/guns/TPSGameWeapon.h"
#include "player/others/AiController.h"

#include <algorithm>

namespace DANGame {

DESCRIBE(DANTPSPlayerController, ManagerBase)

using M = MessageTypes;
using Mox_HL::EventType, Mox_HL::State;

// -- Its life --------------------------------------------------------------------------------------------------------

void DANTPSPlayerController::OnInit() {
    isOwn_ = IsOwn();
    if (isOwn_)
        HoldControls(true);
}

Ref<ToyGun> DANTPSPlayerController::Gun() const {
    return mainplayer ? mainplayer->mweapon : nullptr;
}
Ref<engine::Animator> DANTPSPlayerController::Body() const { return mainplayer->GetAnimator(); }

void DANTPSPlayerController::GetPlayer(const Ref<DANTpsPlayer>& player) {
    mainplayer = player;
    player->ToState(true);
    if (isOwn_)
        m_tpsCameraController = MoxThirdCameraController::Begin(&ThisNode());
    // Until this is set, PlayerMove ignores the stick.
    cancontrol = true;
}

void DANTPSPlayerController::OnClear() {
    if (isOwn_) {
        HoldControls(false);
        if (auto rig = std::exchange(m_tpsCameraController, {}))
            rig->End();
    }
    // Each member is emptied before its object is ended, so a call that comes back here meanwhile
    // finds nothing to end twice. The arms are let go before Clear, as ToState does nothing once
    // the player has given up its moves_.
    if (auto player = std::exchange(mainplayer, {})) {
        player->ToState(false);
        player->Clear();
    }
    Destroy(this);
}

void DANTPSPlayerController::PutAway() {
    Watcher::Dispatch(M::OnClickExitProp); // also closes the gun's buttons
    if (auto player = OwnPlayer())
        player->ExitTPS();
}

void DANTPSPlayerController::Listen(bool on) {
    using T = DANTPSPlayerController;
    // Without this, every armed avatar in the room would follow the user's stick.
    if (!isOwn_)
        return;
    ToyGunController::Listen(on);
    // The same list serves for both directions, so what is connected with on is also what is taken
    // off again.
    Hearing change(this, on);
    change(M::movehandle, &T::PlayerMove);
    change(M::jumphandle, &T::Jump);
    change(MoxEventType::OnMoxClipEnd, &T::OnMoxClipEnd);
    change(EventType::PlayLandDown, &T::JumpDown);
    change(EventType::TPSWeaponFire, &T::OnFpsWeaponFire);
}

// -- Moving ------------------------------------------------------------------------------------------------------------

void DANTPSPlayerController::Set(const std::string& parameter, float value) {
    // The others are told even when there is no animator here.
    if (auto animator = mainplayer->GetAnimator())
        animator->SetFloat(parameter, value);
    Tell(parameter, value);
}

void DANTPSPlayerController::PlayerMove(float x, float y) {
    constexpr float Most = 1.25f;
    if (!cancontrol || !mainplayer)
        return;
    if (std::exchange(canmove, x != 0 || y != 0) != canmove)
        mainplayer->mplayer->EndClip();
    // Kept as long as the stick gives it, up to 1.25 on each axis, since OnUpdate walks with it.
    movevector = {std::clamp(x, -Most, Most), std::clamp(y, -Most, Most)};
    Set("normalWalk", canmove);
    // Running starts at a length of 1: a stick at (0.8, 0.8) has 1.28 squared and runs, one at
    // (0.5, 0.5) has 0.5 and walks.
    Set("normalRun", canmove && movevector.LengthSquared() >= 1);
    if (!canmove)
        return StopMove();
    mainplayer->Change(State::ControlMove);
    // The animator gets the direction alone, about (0.71, 0.71) for both of those. On a stop the
    // last direction stays in FpsX and FpsY.
    Vector2 way = movevector.Normalised();
    Set("FpsX", way.x);
    Set("FpsY", way.y);
}

void DANTPSPlayerController::StopMove() {
    movevector = {};
    mainplayer->Change(State::Idle);
}

void DANTPSPlayerController::Jump() {
    if (!mainplayer)
        return;
    // Stays on until PlayLandDown calls JumpDown.
    Set("FpsJump", true);
    mainplayer->mplayer->Jump();
}
void DANTPSPlayerController::JumpDown() {
    if (mainplayer)
        Set("FpsJump", false);
}

// -- Shooting ----------------------------------------------------------------------------------------------------------

void DANTPSPlayerController::OnFpsWeaponFire(const Shared<TPSWeaponData>&) {
    if (mainplayer)
        Play("fpsfire");
}

void DANTPSPlayerController::OnMoxClipEnd(const std::string& clip) {
    auto gun = mainplayer ? mainplayer->mweapon : nullptr;
    if (!gun)
        return;
    // The ends of clips drive the gun, and they are matched by name: when one of these two clips
    // is renamed, its step no longer happens.
    if (clip == "reload")
        gun->ReLoad(false);
    else if (clip == "CreateBullet")
        gun->StartFire();
}

void DANTPSPlayerController::BeHit() {
    // The statemanager is asked for by itself, since Does says Idle without one. SetHit(false)
    // would then find no BeHit to leave, and FpsDie would stay on.
    if (!mainplayer || !mainplayer->statemanager || mainplayer->Does() != State::Idle)
        return;
    mainplayer->SetHit(true);
    // Somebody hit at 0 seconds may walk, stop and be hit again at 1; the first wait would end the
    // new staggering at 1.5, after half a second.
    StopRoutine(staggers_); // the wait of an earlier hit
    // The controller runs it, as a hidden avatar's own routines rest.
    staggers_ = AiController::GetInstance()->StartRoutine(IDelayIdle());
}
Routine DANTPSPlayerController::IDelayIdle() {
    co_await Seconds(1.5f);
    if (mainplayer)
        mainplayer->SetHit(false);
}

void DANTPSPlayerController::SyncCreateProjectile(const std::string& dir) {
    // A shot that arrives before its shooter has a gun is dropped.
    if (mainplayer && mainplayer->mweapon)
        mainplayer->mweapon->SyncCreateProjectile(dir);
}

} // namespace DANGame
