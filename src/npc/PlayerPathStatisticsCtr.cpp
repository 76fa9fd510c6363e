/*
 * A singleton whose start and stop calls each only call NotYetBuilt.
 */
#include "npc/PlayerPathStatisticsCtr.h"

DESCRIBE(PlayerPathStatisticsCtr, CSingletion<PlayerPathStatisticsCtr>)

void PlayerPathStatisticsCtr::StartRecord() { NotYetBuilt(); }
void PlayerPathStatisticsCtr::StopRecord() { NotYetBuilt(); }
