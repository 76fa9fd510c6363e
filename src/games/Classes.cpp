#include "games/Classes.h"

#include "games/framework/GameReconnectController.h"
#include "games/framework/GameReconnectView.h"
#include "games/runner/G_E_M_E.h"

void RegisterGamesClasses() {
    engine::RegisterTypes<G_E_M_E, GameReconnectController, GameReconnectView>();
}
