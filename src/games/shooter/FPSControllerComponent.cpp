/*
 * Lets the user pick up a gun that lies in a room. InitObject sets it up to react to a click; Play
 * then hands the component itself to FpsPersonController, and Pause and Speed turn its saved
 * settings into usable values.
 */
#include "games/shooter/FPSControllerComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "games/shooter/FpsPersonController.h"

#include <algorithm>

DESCRIBE(FPSControllerComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(FPSControllerSaveData, ComponentData,
         FIELDS(holdGunTransform, muzzleTransform, fxName, fxDesc, fxIcon, shootingMode,
                shootingRate, shootingDensity, shootingDamage, shootingCapacity, totalCapacity,
                launcherSpeed, prefab))
} // namespace ObjComponentConfig

constexpr auto Kind = ComponentClass::FPSControllerSave;

bool FPSControllerComponent::InitObject(const Ref<SceneElement>& element,
                                        const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
                                        const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
                                        const Shared<ObjComponentConfig::ComponentData>& record) {
    // A record of another type gives null in the cast, and the gun is refused before the framework
    // sees it.
    return box && icon && record.As<Data>() &&
           PAEditorComponentExtension::InitObject<FPSControllerComponent>(
               Kind, element, box, icon, record, TriggerType::Click);
}

void FPSControllerComponent::Play() {
    RefreshClick();
    if (auto hands = FpsController::FpsPersonController::InitController(true))
        hands->ChangeWeapon(this);
}

void FPSControllerComponent::RefreshClick() {
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(Kind, false);
}

float FPSControllerComponent::Pause() const {
    // Seconds between shots: a rate of 5 gives 0.2, and 50 counts as 20 and gives 0.05. Rates
    // below 1 get 0.1, which also avoids a division by zero.
    return data->shootingRate < 1 ? 0.1f : 1.f / float(std::min(data->shootingRate, 20));
}
float FPSControllerComponent::Speed() const { return std::clamp(data->launcherSpeed, 0.5f, 200.f); }
