#include "games/race/SugarRBModule.h"

DESCRIBE(SugarRBModule, Behaviour)

void SugarRBModule::ActiveRagdoll() { NotYetBuilt(); }
void SugarRBModule::CloseRagdoll() { NotYetBuilt(); }
void SugarRBModule::ForceShape() { NotYetBuilt(); }
