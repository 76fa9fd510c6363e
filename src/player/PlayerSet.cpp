#include "player/PlayerSet.h"

DESCRIBE(PlayerSet, Behaviour)

void PlayerSet::TriggerClear() { NotYetBuilt(); }
void PlayerSet::ClearHold() { NotYetBuilt(); }
void PlayerSet::AddHnadLight(bool) { NotYetBuilt(); }
void PlayerSet::EndAction() { NotYetBuilt(); }
