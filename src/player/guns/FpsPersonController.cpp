/*
 * Runs the placed gun of the user's own avatar. InitController(true) frees the hand and enables
 * this, and ChangeWeapon then sets the gun, its copy and its rounds. Enabled takes over steering,
 * buttons and camera, and Disabled gives them back. The stick and the fire button only leave a
 * direction and a flag, which PerFrame turns into steps and shots. Changes go to the others
 * through NetworkController.
 */
#include "player/guns/FpsPersonController.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/physics/CharacterController.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/FpsWeaponController.h"
#include "player/guns/MoxThirdCameraController.h"
#include "player/guns/Spread.h"
#include "scene/RefreshSceneController.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

namespace FpsController {

DESCRIBE(FpsPersonController, FpsAnimatorController)

using M = MessageTypes;

constexpr int CancelGun = int(ComponentClass::FPSControllerSave); // of the button that ends things

// -- Taking it, and putting it away ------------------------------------------------------------------------------------

Ref<FpsPersonController> FpsPersonController::InitController(bool state) {
    auto player = OwnPlayer();
    if (!player)
        return {};
    if (state) {
        // If a gun is in use, PutAway hears this too, and Disabled gives steering back; the test
        // of IsContorl below relies on that.
        Watcher::Dispatch(M::OnClickExitProp); // puts away what the hand holds
        if (!PlayerController::GetInstance()->IsContorl ||
            CLoadComponent::GetInstance()->IsInteraction_ing()) {
            Toast("当前状态无法进行交互");
            return {};
        }
        BagToolCtr::GetInstance()->FreeHand();
        player->Get<PlayerSet>()->ClearHold();
    }
    // The component stays on the avatar between guns, so whatever one gun leaves behind has to be
    // reset in Enabled, Disabled or ChangeWeapon.
    auto controller = player->ThisNode().GetOrAdd<FpsPersonController>();
    controller->SetEnabled(state);
    return controller;
}

void FpsPersonController::ChangeWeapon(const Ref<FPSControllerComponent>& gun) {
    // Also stops a second PutAway: the field is already empty when Disabled runs, so a further
    // call ends here.
    if (gun == fpSControllerComponent)
        return;
    if (auto before = std::exchange(fpSControllerComponent, gun))
        before->RefreshClick();
    if (!gun) {
        PutCopyAway();
        SetEnabled(false);
        // Told last, after Disabled has sent the state of somebody who stands.
        return UpdataSyncGameStart(false);
    }
    TakeCopy();
    // The first pull fires at once instead of waiting out the pause of the gun before.
    m_shootRate = 0;
    // The total includes what is in the magazine: with 30 and 90, one shot leaves 29 and 89.
    currentSingleMagazine = gun->data->shootingCapacity;
    currentTotalMagazine = gun->data->totalCapacity;
    UpdataSyncGameStart(true);
}

void FpsPersonController::Enabled() {
    Watcher::Dispatch(M::movehandle, 0.f, 0.f); // stands
    auto& steering = PlayerController::GetInstance()->IsContorl;
    // Here and in Disabled the flag is written while PutAway isn't registered with taken, so these
    // writes can't put the gun away.
    steering = false;
    steering.taken.Add({this, &FpsPersonController::PutAway});
    Listen(true);
    Watcher::Dispatch(M::showsShootUI, true);
    Watcher::Dispatch(M::closeUniversal_but, true, CancelGun);
    camera_ = MoxThirdCameraController::Begin(&ThisNode());
    SetEnableFps(true);
    // This ends a laugh in the animator but leaves a bloom of, say, 40 as it is; the next line
    // sets that right.
    GetUp();
    bloom = 100; // the others also see the user begin afresh
}

void FpsPersonController::Disabled() {
    Listen(false);
    // Must come before AmimatorExcuse, which sends these flags along.
    isfire = isChangeBullet = false;
    m_v2Dirct = {}; // so that a stick that is still held counts as news for the next gun
    AmimatorExcuse();
    auto& steering = PlayerController::GetInstance()->IsContorl;
    steering.taken.Remove({this, &FpsPersonController::PutAway});
    steering = true;
    Watcher::Dispatch(M::showsShootUI, false);
    Watcher::Dispatch(M::closeUniversal_but, false, CancelGun);
    if (auto camera = std::exchange(camera_, {}))
        camera->End();
    SetEnableFps(false);
}

void FpsPersonController::Listen(bool on) {
    using F = FpsPersonController;
    // One list serves both ways, so that whatever is added when on is also removed when off. A new
    // message needs a line here only.
    Hearing change(this, on);
    change(M::movehandle, &F::PlayerMove);
    change(M::jumphandle, &F::PlayerJump);
    change(M::FireDown, &F::FireClickState);
    change(M::OnClickExitProp, &F::PutAway); // swimming sends it, too
    change(M::RoomJoinOK, &F::TellAgain);
    change(MoxEventType::OnMoxClipEnd, &F::ChangeBullet);
    change(RefreshSceneController::Refreshscene_scenechange, &F::PutAway);
    change(Mox_HL::EventType::PlayLandDown, &F::Landed);
}

// -- What the others are told --------------------------------------------------------------------------------------------

void FpsPersonController::UpdataSyncAnimatorState() {
    NetworkController::GetInstance()->FpsAnimatorStateFun(ismove, isfire, isjump, isChangeBullet,
                                                          m_v2Dirct);
}
void FpsPersonController::UpdataSyncGameStart(bool isused) {
    // The gun is read only when in use, as ChangeWeapon has emptied the field before it reports
    // the end.
    NetworkController::GetInstance()->FpsGameStartOrEnd(
        isused, isused ? fpSControllerComponent->selement()->guid : "");
}

void FpsPersonController::TellAgain() {
    if (!fpSControllerComponent)
        return;
    UpdataSyncGameStart(true);
    UpdataSyncAnimatorState(); // the last state may have been lost with the link
}

// -- Moving --------------------------------------------------------------------------------------------------------------

// The stick tells its place in each frame; the others hear only of changes.
void FpsPersonController::PlayerMove(float x, float y) {
    // Rounds to tenths, so a trembling thumb is no news: 0.42 and 0.38 are both 0.4, and 0.04
    // counts as standing.
    Vector2 rough(std::round(x * 10) / 10, std::round(y * 10) / 10);
    if (rough == std::exchange(m_v2Dirct, rough))
        return;
    // True only on a start or a stop, as ismove holds the state before until AmimatorExcuse
    // changes it below.
    if (ismove != (rough != Vector2()))
        OwnPlayer()->EndClip();
    AmimatorExcuse(m_v2Dirct);
}

void FpsPersonController::PlayerJump() {
    JumpAnimator(true);
    OwnPlayer()->Jump();
}
void FpsPersonController::Landed() { JumpAnimator(false); }

void FpsPersonController::Walk(float time) {
    auto body = Get<engine::CharacterController>();
    if (!ismove || !body || !body->IsEnabled())
        return;
    // The stick's x goes to the avatar's right and its y forward. The way is normalised because
    // currentSpeed already contains the tilt, which would otherwise count twice.
    Vector3 way = ThisNode().Rotation() * Vector3(m_v2Dirct.x, 0, m_v2Dirct.y);
    body->Move(way.Normalised() * (currentSpeed * time));
}

void FpsPersonController::PerFrame() {
    float time = Clock::FrameTime();
    Walk(time);
    Pull(time);
}

// -- Shooting ------------------------------------------------------------------------------------------------------------

void FpsPersonController::FireClickState(bool down) {
    isfire = down;
    UpdataSyncAnimatorState();
}

void FpsPersonController::Pull(float time) {
    enum { OnAndOn, Three };
    // Runs down without a press as well, so the pause passes between presses.
    m_shootRate -= time;
    if (!isfire || isChangeBullet || !fpSControllerComponent || m_shootRate > 0)
        return;
    // Set rather than added, so that idle time doesn't save up shots.
    m_shootRate = fpSControllerComponent->Pause();
    int mode = fpSControllerComponent->data->shootingMode;
    // While the button is held, mode 0 gives one shot a pause and mode 1 gives three. Any other
    // mode gives one, and then lets go in the user's place, so the next shot takes a new press.
    for (int i = 0; i < (mode == Three ? 3 : 1); ++i)
        LaunchBullet();
    if (mode != OnAndOn && mode != Three)
        FireClickState(false);
}

void FpsPersonController::LaunchBullet() {
    // Pull may call this three times in a row, and an earlier call may have begun to load or let
    // go. With 2 in the magazine and 20 in all, two shots leave 0 and 18, and the third call
    // starts loading.
    if (isChangeBullet || !isfire)
        return;
    // Comes before the test of the magazine, as there is nothing to load from an empty total.
    if (currentTotalMagazine <= 0) {
        Toast("弹药不足");
        FireClickState(false); // as if the button were let go: the next press tells it again
        return Watcher::Dispatch(BulletCount, 0, 0);
    }
    if (currentSingleMagazine <= 0) {
        ChangeBulletAnimator(true);
        return Watcher::Dispatch(BulletCount, 0, currentTotalMagazine);
    }
    // Rounds are spent before a target is looked for, so a shot without one, or without a copy of
    // the gun, still counts.
    --currentSingleMagazine;
    --currentTotalMagazine;
    if (auto target = fpsWeaponController ? AimedAt(ThisNode().Position(), 30) : std::nullopt) {
        PlayArms("fpsfire");
        fpsWeaponController->Fire(*target);
    }
    Watcher::Dispatch(BulletCount, currentSingleMagazine, currentTotalMagazine);
}

// Loading ends with its clip, not by a timer; until then isChangeBullet holds back shots. The
// total stays as it is because it includes the magazine: 20 left with a capacity of 30 puts 20 in.
void FpsPersonController::ChangeBullet(const std::string& clip) {
    if (clip != "reload" || !isChangeBullet || !fpSControllerComponent)
        return;
    currentSingleMagazine =
        std::min(currentTotalMagazine, fpSControllerComponent->data->shootingCapacity);
    ChangeBulletAnimator(false);
}

} // namespace FpsController
