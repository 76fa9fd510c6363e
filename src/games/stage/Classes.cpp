#include "games/Classes.h"

#include "games/stage/DANTpsPlayer.h"

void GameClasses::Stage() {
    engine::RegisterTypes<Mox_HL::DANTps_Beh_BeHit, Mox_HL::DANTps_Beh_ControlMove,
                          Mox_HL::DANTps_Beh_Idle>();
}
