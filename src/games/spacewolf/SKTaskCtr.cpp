/*
 * Defines the two task counts, each returning what NotYetBuilt gives.
 */
#include "games/spacewolf/SKTaskCtr.h"

int SKTaskCtr::FinisNum() { return NotYetBuilt(); }
int SKTaskCtr::TaskAmout() { return NotYetBuilt(); }
