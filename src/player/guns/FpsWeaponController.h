// FpsWeaponController: the copy of a placed gun in somebody's hand, with its darts.
#pragma once

class FPSControllerComponent;
class RoleBase;

namespace FpsController {

class FpsWeaponController final : public Behaviour {
    DESCRIBED(FpsWeaponController)

    // A new copy, in the right hand.
    static Ref<FpsWeaponController> Make(const Ref<FPSControllerComponent>& gun,
                                         const Ref<RoleBase>& role);
    void FpsEnter(const Ref<FPSControllerComponent>& gun, const Ref<RoleBase>& role);
    void FpsExit(); // away with the copy

    void Fire(Vector3 target);                      // the user's: the room is told
    void AiFire(Vector3 position, Quaternion turn); // somebody else's

private:
    void ShowEffect(const std::string& name);

    Ref<FPSControllerComponent> fpsComponent;
    Ref<Node> muzzleTransform;
};

} // namespace FpsController
