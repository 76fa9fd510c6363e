/*
 * Describes the page's view and controller; their settings stand in the header's constructors.
 */
#include "games/web/MiniGameController.h"

DESCRIBE(MiniGameView, FormView)
DESCRIBE(MiniGameController, PageController)
