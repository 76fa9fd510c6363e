#include "games/Classes.h"

#include "games/framework/GameReconnectController.h"
#include "games/framework/GameReconnectView.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "games/match/UniversalMatchView.h"
#include "games/runner/G_E_M_E.h"

void RegisterGamesClasses() {
    engine::RegisterTypes<G_E_M_E, GameReconnectController, GameReconnectView,
                          UniversalMatchController, UniversalMatchMono, UniversalMatchRankItem,
                          UniversalMatchView>();
}
