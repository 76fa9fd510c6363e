/*
 * Shows on somebody else's avatar what messages tell of their gun. ChangeWeapon has to come first,
 * as it makes the copy in the hand that FpsFire shoots with. States and shots then go through the
 * moves of FpsAnimatorController, once their numbers have passed a check.
 */
#include "player/guns/FpsAi.h"

#include "components/framework/SceneElement.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/FpsWeaponController.h"
#include "proto/clients.pb.h"

#include <algorithm>
#include <cmath>

namespace FpsController {

DESCRIBE(FpsAi, FpsAnimatorController)

Ref<FPSControllerComponent> FpsAi::GetFPSControllerComponent(const std::string& guid) {
    // An empty guid finds nothing, even if an element has an empty one itself.
    for (const auto& element : SceneElement::WithComponent(ComponentClass::FPSControllerSave))
        if (!guid.empty() && element->guid == guid)
            return element->Get<FPSControllerComponent>();
    return {};
}

void FpsAi::ChangeWeapon(const Ref<FPSControllerComponent>& gun) {
    fpSControllerComponent = gun;
    if (!gun)
        return DestroyNow(this); // at once, as they may take another gun in this frame
    // Until this runs, the gun is only noted; Enabled calls here again with it to do the rest.
    if (!IsRunning())
        return;
    SetEnableFps(true);
    TakeCopy();
    AmimatorExcuse(m_v2Dirct);
}
void FpsAi::Enabled() {
    GetUp();
    if (fpSControllerComponent)
        ChangeWeapon(fpSControllerComponent);
}

void FpsAi::FpsAnimatorStateFun(const Protos::FpsAnimatorState& state) {
    // Missing numbers count as 0.
    auto at = [&](std::size_t i) { return state.Direct.size() > i ? state.Direct[i] : 0.f; };
    if (!std::isfinite(at(0)) || !std::isfinite(at(1)))
        return;
    // Compares with the state before, so isfire may only be set after this.
    if (state.Isfire && !isfire)
        PlayArms("fpsfire");
    isfire = state.Isfire;
    isjump = state.Isjump;
    m_v2Dirct = {at(0), at(1)};
    ChangeBulletAnimator(state.IsChangeBullet);
    AmimatorExcuse(state.Ismove ? m_v2Dirct : Vector2());
}

void FpsAi::FpsFire(const Protos::BulletDirect& shot) {
    auto isSound = [](float number) { return std::abs(number) < 1e5f; };
    if (!fpsWeaponController || !fpSControllerComponent || shot.Pos.size() < 3 ||
        shot.Rot.size() < 4 || !std::ranges::all_of(shot.Pos, isSound))
        return;
    Quaternion turn{shot.Rot[0], shot.Rot[1], shot.Rot[2], shot.Rot[3]};
    // The squared length must be near 1: four zeros give |0 - 1| = 1 and are dropped. The negated
    // form refuses NaN as well.
    if (!(std::abs(Quaternion::Dot(turn, turn) - 1) < 0.1f))
        return;
    PlayArms("fpsfire");
    fpsWeaponController->AiFire({shot.Pos[0], shot.Pos[1], shot.Pos[2]}, turn);
}

} // namespace FpsController
