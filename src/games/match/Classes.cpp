#include "games/Classes.h"

#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "games/match/UniversalMatchView.h"

void GameClasses::Match() {
    engine::RegisterTypes<UniversalMatchController, UniversalMatchMono, UniversalMatchRankItem,
                          UniversalMatchView>();
}
