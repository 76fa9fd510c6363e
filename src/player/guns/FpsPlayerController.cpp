/*
 * Runs somebody with a toy gun in first person, whether this client's user or another player.
 * OnAwake starts the aiming moves for both, and for the user also takes over the camera, the
 * controls and the buttons. From then on input arrives through the handlers in Listen: PlayerMove
 * stores the way, and OnUpdate walks along it and announces the point that is looked at. A shot
 * plays its clip and kicks the camera, and the end of that clip is passed on to the weapon.
 * OnClear gives everything back.
 */
#include "player/guns/FpsPlayerController.h"

#include "components/cameras/FirstPlayCameraController.h"
#include "components/framework/ComponentClass.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/ShownFrom.h"
#include "player/guns/CameraManager.h"
#include "player/guns/FPSGameWeapon.h"
#include "player/guns/FpsPersonIKController.h"
#include "player/others/AiController.h"

namespace FPSGame {

DESCRIBE(FpsPlayerController, ManagerBase)

using M = MessageTypes;
using engine::HumanBone, FpsController::FpsPersonIKController, FPSEngine::CameraManager;

// Null while there is no camera, so callers check it first.
static Ref<Node> CameraNode() {
    auto camera = CameraController::GetInstance()->GetCamera();
    return camera ? Ref<Node>(&camera->ThisNode()) : nullptr;
}

// -- Its life --------------------------------------------------------------------------------------------------------

void FpsPlayerController::OnAwake() {
    // Comes first, as the steps below and later Listen, OnUpdate and OnClear depend on it.
    isOwn_ = IsOwn();
    getAnimator = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    m_fpsPersonIKController = FpsPersonIKController::Begin(getAnimator);
    if (m_fpsPersonIKController) {
        m_fpsPersonIKController->SetMianPlayer(isOwn_);
        m_fpsPersonIKController->SetArms(true);
    }
    // After the moves have begun, since TakeControls hands them the camera.
    if (isOwn_)
        TakeControls();
    Init();
}

// The buttons to shoot and to put the gun away. A game's page may have its own.
static void ShowButtons(bool show) {
    Watcher::Dispatch(M::showsShootUI, show);
    Watcher::Dispatch(M::closeUniversal_but, show, int(ComponentClass::FPSControllerSave));
    Watcher::Dispatch(MoxEventType::ShowFireForm, show);
}

void FpsPlayerController::TakeControls() {
    HoldControls(true);
    auto controller = PlayerController::GetInstance();
    controller->CameraNearPlayer(FarCamera); // from now on OnUpdate says what shows
    camera_.Hold();
    fpsnode = Create<Node>("fpsnode", &ThisNode());
    // Always new ones, as those of the last gun may only end with this frame.
    m_fpsCameraController = ThisNode().Add<FirstPlayCameraController>();
    m_fpsCameraController->CameraInit(fpsnode,
                                      getAnimator ? getAnimator->Bone(HumanBone::Head) : nullptr);
    if (auto camera = CameraNode()) {
        kicks_ = camera->Add<CameraManager>();
        kicks_->Init(CameraController::GetInstance()->GetCamera(), fpsnode);
        if (m_fpsPersonIKController)
            m_fpsPersonIKController->HoldBefore(camera);
    }
    ShowButtons(true);
    controller->roles()->SetMeshRendererEnable(
        false); // only the gun shows, as the head would be in the way
}

// Undoes TakeControls. The view and the kicks were both set up with fpsnode, so they are cleared
// before it is destroyed. The camera is given back before StartBehind is called on it.
void FpsPlayerController::GiveControls() {
    auto controller = PlayerController::GetInstance();
    if (auto player = controller->roles())
        player->SetMeshRendererEnable(true);
    if (auto view = std::exchange(m_fpsCameraController, {}))
        view->Clear();
    if (auto kicks = std::exchange(kicks_, {}))
        kicks->Clear();
    Destroy(std::exchange(fpsnode, nullptr));
    HoldControls(false);
    camera_.GiveBack();
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->StartBehind();
    ShowButtons(false);
}

// Others have no controls to give back, but their weapon and their moves end here as well.
void FpsPlayerController::OnClear() {
    if (isOwn_)
        GiveControls();
    if (auto weapon = std::exchange(weaponmain, {}))
        weapon->Clear();
    if (auto moves = std::exchange(m_fpsPersonIKController, {}))
        moves->End();
    Destroy(this);
}

void FpsPlayerController::PutAway() {
    if (auto player = OwnPlayer())
        player->ExitFPS();
}

void FpsPlayerController::Listen(bool on) {
    using F = FpsPlayerController;
    // Somebody else's avatar listens to nothing here, not even through the base class.
    if (!isOwn_)
        return;
    ToyGunController::Listen(on);
    Hearing change(this, on);
    change(M::movehandle, &F::PlayerMove);
    change(M::jumphandle, &F::PlayerJump);
    change(M::OnClickExitProp, &F::PutAway);
    change(MoxEventType::ApplyFpsWeapon, &F::OnApplyWeapon);
    change(MoxEventType::FpsWeaponFire, &F::OnFpsWeaponFire);
    change(MoxEventType::OnMoxClipEnd, &F::OnMoxClipEnd);
}

// -- Moving ----------------------------------------------------------------------------------------------------------

void FpsPlayerController::PlayerMove(float x, float y) {
    // Both are worked out before way_ is overwritten, since EndClip and Tell are only for a start
    // or a stop. Going from (0, 1) to (1, 0) changes just the animator's direction.
    bool walked = way_ != Vector2(), walks = x != 0 || y != 0;
    way_ = {x, y};
    if (getAnimator) {
        // The animator gets the direction alone: (3, 4) becomes (0.6, 0.8). Walk gets way_ as it
        // came.
        Vector2 way = way_.Normalised();
        getAnimator->SetBool("normalWalk", walks);
        getAnimator->SetFloat("FpsX", way.x);
        getAnimator->SetFloat("FpsY", way.y);
    }
    if (walks == walked)
        return;
    OwnPlayer()->EndClip();
    Tell("normalWalk", walks);
}

void FpsPlayerController::OnUpdate() {
    constexpr float Pace = 2.65f;
    if (!isOwn_ || clear) // put away, this only ends with the frame
        return;
    auto camera = CameraNode();
    if (!camera)
        return;
    Get<Player>()->SetMeshRendererEnable(false); // in each frame, as clothes may have changed
    Walk(way_, Pace);
    // A head near the camera would hide everything.
    AiController::GetInstance()->CameraNearOthers(camera->Position());
    // A lean of 0.2 gives an offset of 0.2 against the avatar's right, so it turns with the
    // avatar.
    if (m_fpsCameraController && kicks_)
        m_fpsCameraController->followoffest = ThisNode().Right() * -kicks_->ResultLeanPosition();
    // The point lies ten units ahead of the eye. It isn't announced while the view takes no input.
    if (m_fpsCameraController && m_fpsCameraController->caninput)
        Watcher::Dispatch(MoxEventType::FpsCameraMoveFollow,
                          camera->Position() + camera->Forward() * 10);
}

void FpsPlayerController::PlayerJump() { OwnPlayer()->Jump(); }

// -- Shooting --------------------------------------------------------------------------------------------------------

Ref<ToyGun> FpsPlayerController::Gun() const { return weaponmain; }

// The kick is the same for every gun, as the data that comes with the shot isn't read.
void FpsPlayerController::OnFpsWeaponFire(const Shared<FPSWeaponData>&) {
    Play("fpsfire");
    if (kicks_) {
        kicks_->ApplyRecoil(10, false);
        kicks_->ShakeCameras(0.1f, 0.2f);
    }
}

// "fpsfire" has to match the clip that OnFpsWeaponFire plays, or the weapon wouldn't hear that its
// shot is over. Other clips, or having no weapon, change nothing.
void FpsPlayerController::OnMoxClipEnd(const std::string& clip) {
    if (weaponmain && clip == "fpsfire")
        weaponmain->OnFireEnd();
    else if (weaponmain && clip == "reload")
        weaponmain->ReLoad(false);
}

} // namespace FPSGame
