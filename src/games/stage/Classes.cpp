/*
 * Registers the types of the stage matches with the engine and lets DANGameMain add its service
 * and its kinds of room.
 */
#include "games/Classes.h"

#include "games/stage/DANGameMain.h"
#include "games/stage/DANSocketMain.h"
#include "player/guns/DANTpsPlayer.h"
#include "player/playing/DANAudioMananer.h"

void GameClasses::Stage() {
    engine::RegisterTypes<DANGame::DANAudioMananer, DANGame::DANGameMain, DANGame::DANSocketMain>();
    DANGame::DANGameMain::Register();
    engine::RegisterTypes<Mox_HL::DANTps_Beh_BeHit, Mox_HL::DANTps_Beh_ControlMove,
                          Mox_HL::DANTps_Beh_Idle>();
}
