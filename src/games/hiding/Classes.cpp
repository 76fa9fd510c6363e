/*
 * Makes the hiding game known: its types to the engine, its manager as a room service, and its
 * room kind with the function that begins it.
 */
#include "games/Classes.h"

#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMPlayer.h"
#include "games/hiding/DMMSocketMain.h"
#include "games/hiding/DMMStates.h"
#include "games/hiding/pages/BarPanView.h"
#include "games/hiding/pages/DMMGameForm.h"
#include "games/hiding/pages/DMMGamePanels.h"
#include "room/RoomKind.h"

void GameClasses::Hiding() {
    using namespace Mox_HL;
    // InitEntity takes a DMMGameMain from a loaded node, so the type has to be known before such a
    // room opens.
    engine::RegisterTypes<DMMGameMain, DMMGame::DMMSocketMain>();
    engine::RegisterTypes<DMM_Init, DMM_Idle, DMM_Ready, DMM_Start, DMM_Playing, DMM_Over>();
    engine::RegisterTypes<DMM_Beh_Idle, DMM_Beh_ControlMove, DMM_Beh_Attack>();
    engine::RegisterTypes<DMMGameController, DMMGameView, DMMGameForm, GamePlayerBarView,
                          DMMGame::PlayerVoiceBar, DMMGame::GamePlayerSign,
                          DMMGame::DMMIdentityCard, DMMGame::DMMRadioPan, DMMGame::DMMSettlement>();
    DMMGameMain::Register();
    // Entering a room of this kind leads to InitEntity.
    RoomKind::Add(MSceneType::DMM, {.begin = &DMMGameMain::InitEntity,
                                    .lacks = RoomKind::NotInMatches,
                                    .people = RoomKind::Placed});
}
