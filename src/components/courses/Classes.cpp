/*
 * Makes the course components and their settings known to the engine by type, and names the
 * function that builds a projectile thrower from its saved settings.
 */
#include "components/Classes.h"

#include "components/courses/LaunchComponent.h"
#include "components/courses/ObstructObjComponent.h"
#include "components/courses/ProjectileShootComponent.h"
#include "components/courses/RevivePointComponent.h"
#include "components/courses/TrapComponent.h"
#include "components/framework/SceneElement.h"

using namespace ObjComponentConfig;

void ComponentClasses::Courses() {
    engine::RegisterTypes<LaunchBulletComponent, LaunchBulletComponentData, LaunchComponent,
                          LaunchComponentData, ObstructObjComponent, ObstructObjComponentData,
                          ProjectileShootSaveData, RevivePointComponent, RevivePointComponentData,
                          TrapComponent, TrapComponentData>();
    // InitObject gets the saved component and returns false when its record holds other settings.
    SceneElement::Make(ComponentClass::ProjectileShootSave, &ProjectileShootComponent::InitObject);
}
