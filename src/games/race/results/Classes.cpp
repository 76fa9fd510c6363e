/*
 * Registers the behaviours of the race's results with the engine in one call.
 */
#include "games/Classes.h"

#include "games/race/results/SugarPodium.h"
#include "games/race/results/SugarSettlementPanel.h"
#include "games/race/results/SugarStageSettlementPanel.h"

void GameClasses::RaceResults() {
    engine::RegisterTypes<SugarPodium, SugarSettlementPanel, SugarStageSettlementPanel>();
}
