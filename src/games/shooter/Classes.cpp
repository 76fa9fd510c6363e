/*
 * Makes the shooter known to the client: the gun component of the room editor, the types for
 * weapons, views and game states, and the kind of room they are played in. Nothing is started
 * here; an FPS room calls FPSGameMain::InitEntity when it begins.
 */
#include "games/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "games/shooter/range/FPSGameController.h"
#include "games/shooter/range/FPSGameForm.h"
#include "games/shooter/range/FPSGameMain.h"
#include "games/shooter/range/FPSGameStates.h"
#include "games/shooter/range/FPSWeaponView.h"
#include "player/guns/Crosshair.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/FPSInputView.h"
#include "player/guns/FPSRoleController.h"
#include "player/guns/FPSWeaponComponent.h"
#include "player/guns/Projectile.h"
#include "player/guns/ProjectileBullet.h"
#include "room/RoomKind.h"

using namespace ObjComponentConfig;

void GameClasses::Shooter() {
    PAEditorComponentExtension::Make<FPSControllerComponent>(ComponentClass::FPSControllerSave);
    engine::RegisterTypes<BulletHole, FPSEngine::Crosshair, FPSEngine::Projectile,
                          FPSControllerSaveData, FPSRoleController, FPSWeaponComponent,
                          FPSWeaponComponentData, PFSShoot>();
    engine::RegisterTypes<FPSGame::FPSInputView, FPSGame::FPSWeaponView, FPSGameController,
                          FPSGameForm, FPSGameMain, FPSGameView, FPSWeaponInfor, FPSWeaponItem,
                          Mox_HL::FPS_Idle, Mox_HL::FPS_Init, Mox_HL::FPS_Playing,
                          Mox_HL::FPS_Ready, Mox_HL::FPS_Start>();
    // The flags add up: such a room lacks whatever NotInMatches stands for, and the jump button
    // besides.
    RoomKind::Add(MSceneType::FPS, {.begin = &FPSGameMain::InitEntity,
                                    .lacks = RoomKind::NotInMatches | RoomButtons::Jump});
}
