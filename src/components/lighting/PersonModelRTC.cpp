/*
 * Describes PersonModelRTC as a kind of PTCMoveGameBase, adding no handlers here.
 */
#include "components/lighting/PersonModelRTC.h"

DESCRIBE(PersonModelRTC, PTCMoveGameBase)
