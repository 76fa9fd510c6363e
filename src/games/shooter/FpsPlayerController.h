// FpsPlayerController: somebody with a toy gun who sees through the avatar's eyes. The user's own takes joystick, buttons
// and camera; those of others only show what their users do.
#pragma once

#include "core/module/ManagerBase.h"

class FirstPlayCameraController;
namespace engine {
class Animator;
}
namespace FpsController {
class FpsPersonIKController;
}

namespace FPSGame {

class FPSGameWeapon;
class FPSWeaponData;

class FpsPlayerController final : public ManagerBase {
    DESCRIBED(FpsPlayerController)

    void OnApplyWeapon(const Ref<FPSGameWeapon>& weapon) { weaponmain = weapon; }
    const Ref<FPSGameWeapon>& m_weapon() const { return weaponmain; }
    const Ref<engine::Animator>& GetAnimator() const { return getAnimator; }

protected:
    void OnAwake() override;
    void OnRegEvent() override { Listen(true); }
    void OnDisRegEvent() override { Listen(false); }
    void OnUpdate() override;
    void OnClear() override;
    void Destroyed() override { Clear(); }

private:
    void Listen(bool on);
    void TakeControls();
    void GiveControls();
    void PlayerMove(float x, float y);
    void PlayerJump();
    void FireClick(bool down);
    void ReLoad();
    void OnFpsWeaponFire(const Shared<FPSWeaponData>& gun);
    void OnMoxClipEnd(const std::string& clip);
    void PutAway();
    void Play(const std::string& state); // here and for the others

    Ref<engine::Animator> getAnimator;
    Ref<FpsController::FpsPersonIKController> m_fpsPersonIKController;
    Ref<FirstPlayCameraController> m_fpsCameraController;
    Ref<Node> fpsnode; // carries the camera
    Ref<FPSGameWeapon> weaponmain;
    bool isOwn_ = false;
    Vector2 way_;
};

} // namespace FPSGame
