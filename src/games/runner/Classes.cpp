/*
 * Registers the runner's types with the engine.
 */
#include "games/Classes.h"

#include "games/runner/G_E_M_E.h"
#include "games/runner/RunBallMgr.h"

void GameClasses::Runner() { engine::RegisterTypes<G_E_M_E, GMEditor::RunBallMgr>(); }
