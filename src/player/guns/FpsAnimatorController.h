// FpsAnimatorController: how somebody moves who has a placed gun, and how much they can take. The user's own tells the
// room of each change, and FpsAi shows that on the avatars of others.
#pragma once

class FPSControllerComponent;
class RoleBase;
namespace engine {
class Animator;
}

namespace FpsController {

class FpsPersonIKController;
class FpsWeaponController;

class FpsAnimatorController : public Behaviour {
    DESCRIBED(FpsAnimatorController)

    void SetEnableFps(bool state); // moves as one does with a gun
    void AmimatorExcuse(Vector2 dir);
    void AmimatorExcuse(); // stands
    void JumpAnimator(bool state);
    void ChangeBulletAnimator(bool state); // loads
    void FpsHarm(float harmValue);
    float GetBloom() const { return bloom; }

protected:
    void Created() override;
    void Destroyed() override;

    void TakeCopy(); // of the gun, in place of an earlier one
    void PutCopyAway();
    void PlayArms(const std::string& state);
    void GetUp(); // who laughs
    virtual void UpdataSyncAnimatorState() {}

    Ref<RoleBase> role_;
    Ref<FPSControllerComponent> fpSControllerComponent; // the gun
    Ref<FpsWeaponController> fpsWeaponController;       // its copy in the hand
    Vector2 m_v2Dirct;
    float bloom = 100, currentSpeed = 0;
    bool ismove = false, isfire = false, isjump = false, isChangeBullet = false;

private:
    Routine IEGetUp();

    Ref<engine::Animator> getAnimator;
    Ref<FpsPersonIKController> m_fpsPersonIKController;
};

} // namespace FpsController
