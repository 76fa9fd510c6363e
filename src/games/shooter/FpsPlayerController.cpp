/*
 * Puts an avatar into first-person play with a gun, and takes it out again. For the user's own
 * avatar OnAwake takes over movement, camera and buttons, and Listen binds the input events; the
 * avatars of others get none of that. Input goes to weaponmain, which arrives by ApplyFpsWeapon.
 * FpsWeaponFire then plays the clip and shakes the camera, and the end of a clip goes back to the
 * gun. GiveControls undoes what TakeControls did, so the two have to change together.
 */
#include "games/shooter/FpsPlayerController.h"

#include "components/cameras/FirstPlayCameraController.h"
#include "components/framework/ComponentClass.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "games/shooter/CameraManager.h"
#include "games/shooter/FPSGameWeapon.h"
#include "games/shooter/FpsPersonIKController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "server/NetworkController.h"

namespace FPSGame {

DESCRIBE(FpsPlayerController, ManagerBase)

using M = MessageTypes;
using engine::HumanBone, FpsController::FpsPersonIKController, FPSEngine::CameraManager;

constexpr Event<bool> ShowFireForm{MoxEventType::ShowFireForm};

static Ref<Node> CameraNode() {
    auto camera = CameraController::GetInstance()->GetCamera();
    return camera ? Ref<Node>(&camera->ThisNode()) : nullptr;
}

// -- Its life --------------------------------------------------------------------------------------------------------

void FpsPlayerController::OnAwake() {
    auto player = PlayerController::GetInstance()->roles();
    // Listen, OnUpdate and OnClear go by this, so it is settled before anything else starts.
    isOwn_ = player && &player->ThisNode() == &ThisNode();
    getAnimator = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    m_fpsPersonIKController = FpsPersonIKController::Begin(getAnimator);
    if (m_fpsPersonIKController) {
        m_fpsPersonIKController->SetMianPlayer(isOwn_);
        m_fpsPersonIKController->SetArms(true);
    }
    if (isOwn_)
        TakeControls();
    Init();
}

// To shoot, and to put the gun away.
static void ShowButtons(bool show) {
    Watcher::Dispatch(ShowFireForm, show);
    Watcher::Dispatch(M::showsShootUI, show);
    Watcher::Dispatch(M::closeUniversal_but, show, int(ComponentClass::FPSControllerSave));
}

void FpsPlayerController::TakeControls() {
    Watcher::Dispatch(M::movehandle, 0.f, 0.f); // stands
    auto controller = PlayerController::GetInstance();
    controller->IsContorl = false;
    // Added after IsContorl is already false, so that taking control here doesn't put the gun away
    // at once; a later taker, such as the range's start, does.
    controller->IsContorl.taken.Add({this, &FpsPlayerController::PutAway});
    controller->CameraNearPlayer(Vector3::Up * 1e6f); // what can be seen is said here
    fpsnode = Create<Node>("fpsnode", &ThisNode());
    m_fpsCameraController = ThisNode().GetOrAdd<FirstPlayCameraController>();
    m_fpsCameraController->CameraInit(fpsnode,
                                      getAnimator ? getAnimator->Bone(HumanBone::Head) : nullptr);
    if (auto camera = CameraNode()) {
        camera->Add<CameraManager>()->Init(CameraController::GetInstance()->GetCamera(), fpsnode);
        if (m_fpsPersonIKController)
            m_fpsPersonIKController->HoldBefore(camera);
    }
    Watcher::Dispatch(M::camerastophandle, true);
    ShowButtons(true);
    controller->roles()->SetMeshRendererEnable(
        false); // the gun shows, the head would be in the way
}

// PutAway is unhooked first, and fpsnode goes after the view and the rig, since both were set up
// with it.
void FpsPlayerController::GiveControls() {
    auto controller = PlayerController::GetInstance();
    controller->IsContorl.taken.Remove({this, &FpsPlayerController::PutAway});
    if (auto player = controller->roles())
        player->SetMeshRendererEnable(true);
    if (auto view = std::exchange(m_fpsCameraController, {}))
        view->Clear();
    if (auto camera = CameraNode())
        if (auto rig = camera->Get<CameraManager>())
            rig->Clear();
    Destroy(std::exchange(fpsnode, nullptr));
    controller->IsContorl = true;
    Watcher::Dispatch(M::camerastophandle, false);
    Watcher::Dispatch(M::camerastartpos);
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera()) {
        camera->ReversalRotate(); // goes on looking the same way
        camera->UpdataCameraPos();
    }
    ShowButtons(false);
}

void FpsPlayerController::OnClear() {
    if (isOwn_)
        GiveControls();
    if (auto weapon = std::exchange(weaponmain, {}))
        weapon->Clear();
    if (auto moves = std::exchange(m_fpsPersonIKController, {}))
        moves->End();
    Destroy(this);
}

// Leaves the ending to the avatar's ExitFPS. Unhooking first keeps a change of IsContorl on the
// way from calling this a second time.
void FpsPlayerController::PutAway() {
    PlayerController::GetInstance()->IsContorl.taken.Remove({this, &FpsPlayerController::PutAway});
    if (auto player = PlayerController::GetInstance()->roles())
        player->ExitFPS();
}

// Both directions run through one list, so an event added here is also let go again. Avatars of
// others stop at the check, or the user's joystick and buttons would drive them too.
void FpsPlayerController::Listen(bool on) {
    using F = FpsPlayerController;
    if (!isOwn_)
        return;
    auto change = [&](const auto& event, auto method) {
        if (on)
            Watcher::On(event, {this, method});
        else
            Watcher::Off(event, {this, method});
    };
    change(M::movehandle, &F::PlayerMove);
    change(M::jumphandle, &F::PlayerJump);
    change(M::FireDown, &F::FireClick);
    change(M::OnClickExitProp, &F::PutAway);
    change(MoxEventType::FPSReLoad, &F::ReLoad);
    change(MoxEventType::FpsReload, &F::ReLoad);
    change(Event<Ref<FPSGameWeapon>>{MoxEventType::ApplyFpsWeapon}, &F::OnApplyWeapon);
    change(Event<Shared<FPSWeaponData>>{MoxEventType::FpsWeaponFire}, &F::OnFpsWeaponFire);
    change(Event<std::string>{MoxEventType::OnMoxClipEnd}, &F::OnMoxClipEnd);
}

// -- Moving ----------------------------------------------------------------------------------------------------------

void FpsPlayerController::PlayerMove(float x, float y) {
    bool walked = way_ != Vector2(), walks = x != 0 || y != 0;
    way_ = {x, y};
    if (getAnimator) {
        Vector2 way = way_.Normalised();
        getAnimator->SetBool("normalWalk", walks);
        getAnimator->SetFloat("FpsX", way.x);
        getAnimator->SetFloat("FpsY", way.y);
    }
    // Others hear only of starting and stopping: (0, 0) to (0, 0.5) sends "1", on to (0, 1) sends
    // nothing, and back to (0, 0) sends "0".
    if (walks == walked)
        return;
    PlayerController::GetInstance()->roles()->EndClip();
    NetworkController::GetInstance()->PushFpsClip("1", "normalWalk", walks ? "1" : "0");
}

void FpsPlayerController::OnUpdate() {
    constexpr float Pace = 2.65f;
    auto camera = isOwn_ ? CameraNode() : nullptr;
    if (!camera)
        return;
    // Without the height, looking towards the floor or the sky neither slows the walk nor lifts
    // it.
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    auto body = Get<engine::CharacterController>();
    // The input isn't normalised here, so a half push walks half as fast: (0, 0.5) gives 0.5 *
    // 2.65 = 1.325 units a second. Frame time keeps that independent of the frame rate.
    if (body && body->IsEnabled() && way_ != Vector2())
        body->Move((flat(camera->Right()) * way_.x + flat(camera->Forward()) * way_.y) *
                   (Clock::FrameTime() * Pace));
    if (m_fpsCameraController && m_fpsCameraController->caninput)
        Watcher::Dispatch(MoxEventType::FpsCameraMoveFollow,
                          camera->Position() + camera->Forward() * 10);
}

void FpsPlayerController::PlayerJump() { PlayerController::GetInstance()->roles()->Jump(); }

// -- Shooting --------------------------------------------------------------------------------------------------------

void FpsPlayerController::Play(const std::string& state) {
    constexpr int Arms = 1;
    if (getAnimator)
        getAnimator->Play(state, Arms);
    // The leading "0" goes with a state to play, the "1" in PlayerMove with a parameter and its
    // value.
    NetworkController::GetInstance()->PushFpsClip("0", state, "");
}

void FpsPlayerController::FireClick(bool down) {
    if (weaponmain)
        down ? weaponmain->Fire() : weaponmain->StopFire();
}

// Two events lead here, and the check drops a request while a reload runs or with nothing beside
// the magazine. ReLoad(true) only begins it; OnMoxClipEnd finishes it.
void FpsPlayerController::ReLoad() {
    if (!weaponmain || weaponmain->GetIsReloading() || !weaponmain->bulletcapacityexist())
        return;
    weaponmain->ReLoad(true);
    Play("reload");
}

void FpsPlayerController::OnFpsWeaponFire(const Shared<FPSWeaponData>&) {
    Play("fpsfire");
    if (auto rig = CameraNode()->Get<CameraManager>()) {
        rig->ApplyRecoil(10, false);
        rig->ShakeCameras(0.1f, 0.2f);
    }
}

// The clips carry the names that Play was given. The end of "fpsfire" clears the gun's wait for
// its next shot, and the end of "reload" completes the reload.
void FpsPlayerController::OnMoxClipEnd(const std::string& clip) {
    if (weaponmain && clip == "fpsfire")
        weaponmain->OnFireEnd();
    else if (weaponmain && clip == "reload")
        weaponmain->ReLoad(false);
}

} // namespace FPSGame
