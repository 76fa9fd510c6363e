/*
 * Steers an avatar that carries a gun. OnInit settles whether it is the user's own, and GetPlayer
 * then hands over the avatar to steer. Only the own one listens to input: the stick is stored by
 * PlayerMove and walked off in OnUpdate, while buttons go to the weapon. Play and Set show each
 * animation here and push it to the others. For somebody else's avatar, BeHit and
 * SyncCreateProjectile are called from outside.
 */
#include "games/stage/DANTPSPlayerController.h"

#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "games/module/MoxThirdCameraController.h"
#include "games/stage/DANTpsPlayer.h"
#include "games/stage/TPSGameWeapon.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "server/NetworkController.h"

#include <algorithm>

namespace DANGame {

DESCRIBE(DANTPSPlayerController, ManagerBase)

using M = MessageTypes;
using Mox_HL::EventType, Mox_HL::HEventMain, Mox_HL::State;

// -- Its life --------------------------------------------------------------------------------------------------------

bool DANTPSPlayerController::IsOwn() const {
    // The own one sits on the very node of the user's avatar, so the addresses are compared.
    auto player = PlayerController::GetInstance()->roles();
    return player && &player->ThisNode() == &ThisNode();
}

void DANTPSPlayerController::OnInit() {
    // Asked once and kept: Listen and OnClear must undo what was done here, even if roles() gives
    // another avatar by then.
    isOwn_ = IsOwn();
    if (!isOwn_)
        return;
    Watcher::Dispatch(M::movehandle, 0.f, 0.f); // stands
    PlayerController::GetInstance()->IsContorl = false;
    // Added after the write above, and OnClear removes it before its own write, so neither of them
    // can call PutAway.
    PlayerController::GetInstance()->IsContorl.taken.Add({this, &DANTPSPlayerController::PutAway});
}

void DANTPSPlayerController::GetPlayer(const Ref<DANTpsPlayer>& player) {
    mainplayer = player;
    player->ToState(true);
    if (isOwn_)
        m_tpsCameraController = MoxThirdCameraController::Begin(&ThisNode());
    // Until now PlayerMove ignores the stick.
    cancontrol = true;
}

void DANTPSPlayerController::OnClear() {
    if (isOwn_) {
        auto controller = PlayerController::GetInstance();
        controller->IsContorl.taken.Remove({this, &DANTPSPlayerController::PutAway});
        controller->IsContorl = true;
        // The member is emptied before the call, so a second Clear, as from Destroyed, doesn't end
        // the camera again. The same goes for the player below.
        if (auto rig = std::exchange(m_tpsCameraController, {}))
            rig->End();
    }
    if (auto player = std::exchange(mainplayer, {})) {
        player->ToState(false);
        player->Clear();
    }
    // mainplayer is empty by now, so PlayerMove would ignore this; it is for the other listeners.
    if (isOwn_)
        Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    Destroy(this);
}

void DANTPSPlayerController::PutAway() {
    // Taken off first, so that whatever ExitTPS sets off can't come back here.
    PlayerController::GetInstance()->IsContorl.taken.Remove(
        {this, &DANTPSPlayerController::PutAway});
    Watcher::Dispatch(M::OnClickExitProp); // with its buttons
    if (auto player = PlayerController::GetInstance()->roles())
        player->ExitTPS();
}

void DANTPSPlayerController::OnRegEvent() { Listen(true); }
void DANTPSPlayerController::OnDisRegEvent() { Listen(false); }
void DANTPSPlayerController::Listen(bool on) {
    using T = DANTPSPlayerController;
    if (!isOwn_)
        return;
    // One list serves both ways, so these can't get out of step. The events below it name their
    // types and are written out twice: add to both branches.
    auto change = [&](const auto& event, auto method) {
        if (on)
            Watcher::On(event, {this, method});
        else
            Watcher::Off(event, {this, method});
    };
    change(M::movehandle, &T::PlayerMove);
    change(M::jumphandle, &T::Jump);
    change(M::FireDown, &T::FireClick);
    change(MoxEventType::FPSReLoad, &T::ReLoad);
    change(MoxEventType::FpsReload, &T::ReLoad);
    if (on) {
        Watcher::On<std::string>(MoxEventType::OnMoxClipEnd, {this, &T::OnMoxClipEnd});
        HEventMain::EventOn(EventType::PlayLandDown, {this, &T::JumpDown});
        HEventMain::Register<Shared<TPSWeaponData>>(EventType::TPSWeaponFire,
                                                    {this, &T::OnFpsWeaponFire});
    } else {
        Watcher::Off<std::string>(MoxEventType::OnMoxClipEnd, {this, &T::OnMoxClipEnd});
        HEventMain::EventOff(EventType::PlayLandDown, {this, &T::JumpDown});
        HEventMain::UnRegister<Shared<TPSWeaponData>>(EventType::TPSWeaponFire,
                                                      {this, &T::OnFpsWeaponFire});
    }
}

// -- What the others are told ------------------------------------------------------------------------------------------

void DANTPSPlayerController::Play(const std::string& state) {
    // mainplayer isn't tested here or in Set, so callers must do it. "0" marks a state for the
    // others, "1" a parameter.
    constexpr int Arms = 1;
    if (auto animator = mainplayer->GetAnimator())
        animator->Play(state, Arms);
    NetworkController::GetInstance()->PushFpsClip("0", state, "");
}

// The stick speaks in every frame, the others hear of changes.
void DANTPSPlayerController::Set(const std::string& parameter, float value) {
    if (auto animator = mainplayer->GetAnimator())
        animator->SetFloat(parameter, value);
    // The animator here gets the exact value, the others tenths: after 0.71 was told as 0.7, 0.74
    // isn't sent, but 0.76 goes out as 0.8. The first value is always sent.
    float rough = std::round(value * 10) / 10;
    const float* told = told_.Get(parameter);
    if (told && *told == rough)
        return;
    told_[parameter] = rough;
    NetworkController::GetInstance()->PushFpsClip("1", parameter, ToText(rough));
}

// -- Moving ------------------------------------------------------------------------------------------------------------

void DANTPSPlayerController::PlayerMove(float x, float y) {
    constexpr float Most = 1.25f;
    if (!cancontrol || !mainplayer)
        return;
    if (std::exchange(canmove, x != 0 || y != 0) != canmove)
        mainplayer->mplayer->EndClip();
    movevector = {std::clamp(x, -Most, Most), std::clamp(y, -Most, Most)};
    Set("normalWalk", canmove);
    // Running begins at length 1: (0.5, 0.5) walks, (1, 0.5) runs. Both parameters are set before
    // the return below, so that stopping resets them.
    Set("normalRun", canmove && movevector.LengthSquared() >= 1);
    if (!canmove)
        return StopMove();
    mainplayer->Change(State::ControlMove);
    // Only the direction: (0.5, 0.5) gives 0.71 for each. It can't be a zero vector, since canmove
    // holds here.
    Vector2 way = movevector.Normalised();
    Set("FpsX", way.x);
    Set("FpsY", way.y);
}

void DANTPSPlayerController::StopMove() {
    movevector = {};
    mainplayer->Change(State::Idle);
}

void DANTPSPlayerController::SetMove() {
    constexpr float Pace = 3.5f;
    // Without the height, a camera that looks down neither slows the walk nor presses it into the
    // ground.
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    auto body = Get<engine::CharacterController>();
    auto camera = engine::Camera::Main();
    if (!body || !body->IsEnabled() || !camera)
        return;
    Vector3 way = flat(camera->ThisNode().Right()) * movevector.x +
                  flat(camera->ThisNode().Forward()) * movevector.y;
    // The stick's length counts: 1 gives 3.5 units a second, 0.5 gives 1.75. Frame time keeps that
    // equal at any frame rate.
    body->Move(way * Clock::FrameTime() * Pace);
}

void DANTPSPlayerController::OnUpdate() {
    // Worked out anew in each frame, because the camera may turn while the stick is held still.
    if (canmove)
        SetMove();
}

void DANTPSPlayerController::Jump() {
    if (!mainplayer)
        return;
    Set("FpsJump", true);
    mainplayer->mplayer->Jump();
}
void DANTPSPlayerController::JumpDown() {
    if (mainplayer)
        Set("FpsJump", false);
}

// -- Shooting ----------------------------------------------------------------------------------------------------------

void DANTPSPlayerController::FireClick(bool down) {
    auto gun = mainplayer ? mainplayer->mweapon : nullptr;
    if (!gun)
        return;
    if (down)
        return gun->Fire();
    // Letting go needs both calls, while pressing needs only Fire.
    gun->StopFire();
    gun->OnFireEnd();
}

// The arms follow the weapon's event, not the button.
void DANTPSPlayerController::OnFpsWeaponFire(const Shared<TPSWeaponData>&) {
    if (mainplayer)
        Play("fpsfire");
}

void DANTPSPlayerController::ReLoad() {
    auto gun = mainplayer ? mainplayer->mweapon : nullptr;
    if (!gun || gun->GetIsReloading() || !gun->bulletcapacityexist())
        return;
    // Only the first half: the second, ReLoad(false), comes from OnMoxClipEnd when a clip named
    // "reload" ends, so the names must match.
    gun->ReLoad(true);
    Play("reload");
}

void DANTPSPlayerController::OnMoxClipEnd(const std::string& clip) {
    auto gun = mainplayer ? mainplayer->mweapon : nullptr;
    if (!gun)
        return;
    if (clip == "reload")
        gun->ReLoad(false);
    else if (clip == "CreateBullet")
        gun->StartFire();
}

void DANTPSPlayerController::BeHit() {
    // A hit while it walks or does anything but stand is ignored.
    if (!mainplayer || !mainplayer->statemanager || mainplayer->Does() != State::Idle)
        return;
    mainplayer->SetHit(true);
    StartRoutine(IDelayIdle());
}
Routine DANTPSPlayerController::IDelayIdle() {
    co_await Seconds(1.5f);
    // The player may have been cleared during the 1.5 seconds.
    if (mainplayer)
        mainplayer->SetHit(false);
}

void DANTPSPlayerController::SyncCreateProjectile(const std::string& dir) {
    // Without a gun in hand the shot is dropped.
    if (mainplayer && mainplayer->mweapon)
        mainplayer->mweapon->SyncCreateProjectile(dir);
}

} // namespace DANGame
