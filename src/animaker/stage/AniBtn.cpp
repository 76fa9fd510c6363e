/*
 * Describes AniBtn to the engine as a plain Behaviour.
 */
#include "animaker/stage/AniBtn.h"

DESCRIBE(AniBtn, Behaviour)
