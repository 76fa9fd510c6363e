/*
 * Resetting changes no state here; it only calls NotYetBuilt.
 */
#include "games/framework/GameReconnectController.h"

DESCRIBE(GameReconnectController, brask::uikit::BaseController)

void GameReconnectController::ResetInGameArg() { NotYetBuilt(); }
