#include "components/icons/TakesRoom.h"

#include "components/icons/FreeParts.h"

DESCRIBE(TakesRoom, Behaviour)

void TakesRoom::Created() { FreeParts::Add(&ThisNode()); }
