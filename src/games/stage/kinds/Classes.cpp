/*
 * Registers the kinds of stage with the engine in one call; a new kind needs its header included
 * here and its class added to the list.
 */
#include "games/Classes.h"

#include "games/stage/kinds/DANGameStage_Glass.h"
#include "games/stage/kinds/DANGameStage_MuTouRen.h"
#include "games/stage/kinds/DANGameStage_Race.h"
#include "games/stage/kinds/DANGameStage_RandomRace.h"
#include "games/stage/kinds/DANGameStage_Shoot.h"
#include "games/stage/kinds/DANGameStage_TuYa.h"

void GameClasses::StageKinds() {
    using namespace Mox_HL;
    engine::RegisterTypes<DANGameStage_Glass, DANGameStage_MuTouRen, DANGameStage_Race,
                          DANGameStage_RandomRace, DANGameStage_Shoot, DANGameStage_TuYa>();
}
