/*
 * Hands its node to FreeParts once, by AddEmpty or Add as isEmpty says.
 */
#include "components/icons/TakesRoom.h"

#include "components/icons/FreeParts.h"

DESCRIBE(TakesRoom, Behaviour, FIELDS(isEmpty))

void TakesRoom::Created() {
    isEmpty ? FreeParts::AddEmpty(&ThisNode()) : FreeParts::Add(&ThisNode());
}
