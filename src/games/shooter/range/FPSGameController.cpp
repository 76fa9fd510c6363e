/*
 * Describes the range's page and its controller, whose setup stands in their constructors.
 */
#include "games/shooter/range/FPSGameController.h"

DESCRIBE(FPSGameView, FormView)
DESCRIBE(FPSGameController, PageController)
