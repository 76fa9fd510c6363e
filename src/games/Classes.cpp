#include "games/Classes.h"

#include "games/runner/G_E_M_E.h"

void RegisterGamesClasses() { engine::RegisterTypes<G_E_M_E>(); }
