/*
 * Gives the all-off set and the pointer to it at compile time, so Now() already works in static
 * initialisers.
 */
#include "config/StartSwitches.h"

constinit const StartSwitches StartSwitches::off_;
constinit const StartSwitches* StartSwitches::now_ = &off_;
