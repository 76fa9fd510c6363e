/*
 * Lets the user take the thing and turns its saved settings into usable numbers. Play hands the
 * component to FpsPersonController, which may not be there; the click is then made ready again.
 * Pause and Speed bound what was saved.
 */
#include "player/guns/FPSControllerComponent.h"

#include "components/framework/TriggerExtendComponent.h"
#include "player/guns/FpsPersonController.h"

#include <algorithm>

DESCRIBE(FPSControllerComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(FPSControllerSaveData, ComponentData,
         FIELDS(holdGunTransform, muzzleTransform, fxName, fxDesc, fxIcon, shootingMode,
                shootingRate, shootingDensity, shootingDamage, shootingCapacity, totalCapacity,
                launcherSpeed, prefab))
} // namespace ObjComponentConfig

constexpr auto Kind = ComponentClass::FPSControllerSave;

void FPSControllerComponent::Play() {
    if (auto hands = FpsController::FpsPersonController::InitController(true))
        hands->ChangeWeapon(this);
    else
        RefreshClick();
}

void FPSControllerComponent::RefreshClick() {
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(Kind, false);
}

// A rate of 5 gives 0.2 seconds, and 30 counts as 20 and gives 0.05. A rate of 0 or less, which
// cannot be divided by, gives 0.1.
float FPSControllerComponent::Pause() const {
    return data->shootingRate < 1 ? 0.1f : 1.f / float(std::min(data->shootingRate, 20));
}
float FPSControllerComponent::Speed() const { return std::clamp(data->launcherSpeed, 0.5f, 200.f); }
