// FpsPlayerController: somebody with a toy gun who sees through the avatar's eyes.
#pragma once

#include "player/HeldCamera.h"
#include "player/guns/ToyGunController.h"

class FirstPlayCameraController;
namespace engine {
class Animator;
}
namespace FPSEngine {
class CameraManager;
}
namespace FpsController {
class FpsPersonIKController;
}

namespace FPSGame {

class FPSGameWeapon;
class FPSWeaponData;

class FpsPlayerController final : public ToyGunController {
    DESCRIBED(FpsPlayerController)

    void OnApplyWeapon(const Ref<FPSGameWeapon>& weapon) { weaponmain = weapon; }
    const Ref<FPSGameWeapon>& m_weapon() const { return weaponmain; }
    const Ref<engine::Animator>& GetAnimator() const { return getAnimator; }

protected:
    void OnAwake() override;
    void OnUpdate() override;
    void OnClear() override;
    void Listen(bool on) override;
    Ref<ToyGun> Gun() const override;
    Ref<engine::Animator> Body() const override { return getAnimator; }
    void PutAway() override;

private:
    void TakeControls();
    void GiveControls();
    void PlayerMove(float x, float y);
    void PlayerJump();
    void OnFpsWeaponFire(const Shared<FPSWeaponData>& gun);
    void OnMoxClipEnd(const std::string& clip);

    // Looked up once in OnAwake, among hidden nodes too. Without one, walking still works but
    // nothing is animated.
    Ref<engine::Animator> getAnimator;
    // None without an animator, so each use checks it.
    Ref<FpsController::FpsPersonIKController> m_fpsPersonIKController;
    // This and the next two are only set for the user's own.
    Ref<FirstPlayCameraController> m_fpsCameraController;
    // Stays null when there was no camera in TakeControls.
    Ref<FPSEngine::CameraManager> kicks_; // of the shots, on the camera
    Ref<Node> fpsnode;                    // carries the camera
    // Null until ApplyFpsWeapon brings one, and emptied again in OnClear.
    Ref<FPSGameWeapon> weaponmain;
    HeldCamera camera_;
    // Set once in OnAwake. Listen needs the same value for on and off.
    bool isOwn_ = false;
    // The last input as it came; (0, 0) is standing still.
    Vector2 way_;
};

} // namespace FPSGame
