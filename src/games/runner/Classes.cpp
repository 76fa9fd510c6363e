#include "games/Classes.h"

#include "games/runner/G_E_M_E.h"

void GameClasses::Runner() { engine::RegisterTypes<G_E_M_E>(); }
