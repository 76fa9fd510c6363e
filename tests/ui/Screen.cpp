/*
 * Describes the boxes of the UI tests, each with its base.
 */
#include "tests/ui/Screen.h"

#include "engine/base/Type.h"

DESCRIBE(Box, engine::Visual)
DESCRIBE(PressBox, Box)
