/*
 * Describes the handle's base type, whose handlers do nothing unless overridden.
 */
#include "components/lighting/PTCMoveGameBase.h"

DESCRIBE(PTCMoveGameBase, Behaviour)
