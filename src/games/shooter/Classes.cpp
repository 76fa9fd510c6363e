#include "games/Classes.h"

#include "components/framework/SceneElement.h"
#include "games/shooter/Crosshair.h"
#include "games/shooter/FPSControllerComponent.h"
#include "games/shooter/FPSRoleController.h"
#include "games/shooter/FPSWeaponComponent.h"
#include "games/shooter/Projectile.h"
#include "games/shooter/ProjectileBullet.h"

using namespace ObjComponentConfig;

void GameClasses::Shooter() {
    SceneElement::Make(ComponentClass::FPSControllerSave, &FPSControllerComponent::InitObject);
    engine::RegisterTypes<BulletHole, FPSEngine::Crosshair, FPSEngine::Projectile,
                          FPSControllerSaveData, FPSRoleController, FPSWeaponComponent,
                          FPSWeaponComponentData, PFSShoot>();
}
