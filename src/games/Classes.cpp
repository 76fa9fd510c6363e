#include "games/Classes.h"

#include "components/framework/SceneElement.h"
#include "games/drawguess/DrawGuessMatchController.h"
#include "games/drawguess/DrawGuessMatchView.h"
#include "games/drawguess/UIDrawGuessMatch.h"
#include "games/framework/GameReconnectController.h"
#include "games/framework/GameReconnectView.h"
#include "games/framework/MakeUpTestBtn.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "games/match/UniversalMatchView.h"
#include "games/runner/G_E_M_E.h"
#include "games/shooter/Crosshair.h"
#include "games/shooter/FPSControllerComponent.h"
#include "games/shooter/FPSRoleController.h"
#include "games/shooter/FPSWeaponComponent.h"
#include "games/shooter/Projectile.h"
#include "games/shooter/ProjectileBullet.h"
#include "games/stage/DANTpsPlayer.h"

void RegisterGamesClasses() {
    engine::RegisterTypes<G_E_M_E, GameReconnectController, GameReconnectView, MakeUpTestBtn,
                          UniversalMatchController, UniversalMatchMono, UniversalMatchRankItem,
                          UniversalMatchView>();
    engine::RegisterTypes<DrawGuessMatchController, DrawGuessMatchDataModel, DrawGuessMatchPexoy,
                          DrawGuessMatchView, UIDrawGuessMatch>();

    // Toy guns.
    SceneElement::Make(ComponentClass::FPSControllerSave, &FPSControllerComponent::InitObject);
    engine::RegisterTypes<FPSRoleController, PFSShoot, BulletHole, FPSEngine::Crosshair,
                          FPSEngine::Projectile, ObjComponentConfig::FPSControllerSaveData,
                          FPSWeaponComponent, ObjComponentConfig::FPSWeaponComponentData,
                          Mox_HL::DANTps_Beh_BeHit, Mox_HL::DANTps_Beh_ControlMove,
                          Mox_HL::DANTps_Beh_Idle>();
}
